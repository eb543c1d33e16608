import { afterRenderEffect, Component, computed, ElementRef, inject, input } from '@angular/core';
import type { PagedQuery } from '~/core/data/paged-query';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ErrorMessageComponent } from '../../elements/error-message/error-message-component';

/** The end of a list that is loaded page by page: asks for the next page whenever it is in sight. */
@Component({
  selector: 'vesk-load-more',
  imports: [ErrorMessageComponent, TranslatePipe],
  template: `
    @if (message(); as message) {
      <vesk-error-message [text]="message" />
      <button type="button" class="action-body-inline" (click)="query().loadMore()">
        {{ 'Try Again' | translate }}
      </button>
    } @else if (query().hasMore()) {
      <span class="spinner"></span>
      <span class="helper-inline" role="status">{{ text() | translate }}</span>
    }
  `,
  styleUrl: './load-more-component.scss',
})
export class LoadMoreComponent {
  readonly query = input.required<PagedQuery<unknown>>();
  readonly text = input('Loading...');

  protected readonly message = computed(() => {
    const error = this.query().moreError();
    return error ? errorMessage(error) : '';
  });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Looks again whenever rows have come: a short page leaves the end of the list in sight.
    afterRenderEffect((onCleanup) => {
      const list = this.query();
      if (!list.data() || !list.hasMore() || list.fetching() || list.moreError()) return;
      const sight = new IntersectionObserver((entries) => {
        if (entries.at(-1)?.isIntersecting) void list.loadMore();
      });
      sight.observe(element);
      onCleanup(() => sight.disconnect());
    });
  }
}
