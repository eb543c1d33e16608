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
 * Stands in for data that are not there. It shows a loader while they are on their way, or why they did not come and
 * a button to try again. If the first read timed out, the page's notice about this opens too, unless this element is
 * only a part of the page or stands beside a form: the notice leads away from what is filled in.
 *
 *     @if (job.data(); as job) { … } @else { <vesk-load-error [query]="job" /> }
 *
 * What the page puts inside (skeletons) is shown in place of the loader.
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
  /** The message for a failure that has none of its own. */
  readonly fallback = input<string>();
  /** For a screen that shows elsewhere that it is loading. */
  readonly noLoader = input(false, { transform: booleanAttribute });

  protected readonly failure = computed(() =>
    this.query().data() === undefined ? this.query().error() : null,
  );
  protected readonly messageOf = errorMessage;
  protected readonly signIn = inject(SIGN_IN_HERE, { optional: true });
  private readonly isGuest = inject(AuthState).isGuest;
  /** Whether another account may have the record: a guest who follows a link may have an account of their own. */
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

/** Whether there is more on the page: the element is in a form, a card or a section, or beside a form. */
const isInPart = (element: Element): boolean =>
  !!element.closest('form, section, main')?.matches('form, section, :has(form)');
