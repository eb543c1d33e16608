import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import type { Query } from '~/core/data/query';
import { errorMessage, isNotFound, isOthersRecord, isTimeout } from '~/core/http/api-error';
import { TimeoutErrorHandlerService } from '~/core/loading/timeout-error-handler-service';
import { PageVisibility } from '~/core/navigation/page-visibility';
import { AuthState } from '~/core/session/auth-state';
import { SIGN_IN_HERE } from '~/core/session/sign-in-here';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ErrorMessageComponent } from '../../elements/error-message/error-message-component';
import { LoaderComponent } from '../loader/loader-component';

/**
 * Stands in the place of data that are not there: while they are on their way, and with the reason and the way to ask
 * again when they did not come. A first read that timed out also raises the page's notice about it, unless this is
 * only a part of the page or stands beside a form: the notice leads away from what is filled in.
 *
 *     @if (job.data(); as job) { … } @else { <vesk-load-error [query]="job" /> }
 *
 * What the page puts inside (skeletons) waits in place of the loader.
 */
@Component({
  selector: 'vesk-load-error',
  imports: [ErrorMessageComponent, LoaderComponent, TranslatePipe],
  template: `
    @if (failure(); as failure) {
      <div class="load-failure">
        <vesk-error-message [text]="messageOf(failure, fallback())" />
        @if (isElsewhere()) {
          <button type="button" class="action-body-inline" (click)="signIn?.()">
            {{ 'Sign In' | translate }}
          </button>
        } @else {
          <button type="button" class="action-body-inline" (click)="query().refetch()">
            {{ 'Try Again' | translate }}
          </button>
        }
      </div>
    } @else if (query().pending() && !noLoader()) {
      <ng-content><vesk-loader /></ng-content>
    }
  `,
  styles: `
    vesk-load-error:not(:empty) {
      display: block;
    }
    .load-failure {
      display: grid;
      justify-items: center;
      gap: 12px;
      padding: 24px 0;
      text-align: center;
    }
    .load-failure > button {
      --text-color: var(--vesk-accent);
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { '[attr.aria-busy]': 'query().pending() || null' },
})
export class LoadErrorComponent {
  readonly query = input.required<Query<unknown>>();
  /** What a failure says that has no message of its own. */
  readonly fallback = input<string>();
  /** For a screen that shows its waiting elsewhere. */
  readonly noLoader = input(false, { transform: booleanAttribute });

  protected readonly failure = computed(() =>
    this.query().data() === undefined ? this.query().error() : null,
  );
  protected readonly messageOf = errorMessage;
  protected readonly signIn = inject(SIGN_IN_HERE, { optional: true });
  private readonly isGuest = inject(AuthState).isGuest;
  /** A guest who follows a link may have an account of their own, which has the record. */
  protected readonly isElsewhere = computed(
    () => isOthersRecord(this.failure()) || (this.isGuest() && isNotFound(this.failure())),
  );

  constructor() {
    const notices = inject(TimeoutErrorHandlerService);
    const page = inject(PageVisibility, { optional: true });
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const notice = new AbortController();
    let hasTold = false;
    effect(() => {
      if (!hasTold && isTimeout(this.failure()) && page?.visible() !== false && !isInPart(host)) {
        hasTold = true;
        untracked(() => void notices.showTimeoutAlert(page ?? this, notice.signal));
      }
      if (hasTold && this.query().data() !== undefined && !this.query().pending()) notice.abort();
    });
    inject(DestroyRef).onDestroy(() => notice.abort());
  }
}

/** Whether there is more on the page: it is in a form, a card or a section, or beside a form. */
const isInPart = (element: Element): boolean =>
  !!element.closest('form, section, main')?.matches('form, section, :has(form)');
