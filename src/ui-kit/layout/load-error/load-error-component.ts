import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import type { Query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ErrorMessageComponent } from '../../elements/error-message/error-message-component';

/** Stands in the place of data that did not come, with the reason and the way to ask for them again. */
@Component({
  selector: 'vesk-load-error',
  imports: [ErrorMessageComponent, TranslatePipe],
  template: `
    @if (message(); as message) {
      <vesk-error-message [text]="message" />
      <button type="button" class="action-body-inline" (click)="query().refetch()">
        {{ 'Try Again' | translate }}
      </button>
    }
  `,
  styles: `
    vesk-load-error:not(:empty) {
      display: grid;
      justify-items: center;
      gap: 12px;
      padding: 24px 0;
      text-align: center;
    }
    vesk-load-error > button {
      --text-color: var(--vesk-accent);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class LoadErrorComponent {
  readonly query = input.required<Query<unknown>>();

  protected readonly message = computed(() => {
    const { data, error } = this.query();
    return error() && data() === undefined ? errorMessage(error()) : null;
  });
}
