import { DestroyRef, Directive, effect, inject, signal } from '@angular/core';
import { isTimeout } from '~/core/http/api-error';
import { PageVisibility } from '~/core/navigation/page-visibility';
import { TimeoutErrorHandlerService } from './timeout-error-handler-service';

/**
 * The base of pages that say so in a modal, once, when their first load takes too long:
 *
 *     try {
 *       this.job.set(await this.jobs.get(id));
 *       this.loaded.set(true);
 *     } catch (error) {
 *       const failure = this.timeoutHandler(error);
 *       if (failure) this.util.showError(errorMessage(failure));
 *     }
 */
@Directive()
export abstract class TimeoutablePage {
  private readonly notices = inject(TimeoutErrorHandlerService);
  private readonly page = inject(PageVisibility, { optional: true });
  private readonly notice = new AbortController();
  private noticeShown = false;

  /** Whether the page has its data. The notice goes when a later load succeeds. */
  protected readonly loaded = signal(false);

  constructor() {
    effect(() => {
      if (this.loaded()) this.notice.abort();
    });
    inject(DestroyRef).onDestroy(() => this.notice.abort());
  }

  /** Returns null when the notice tells the failure, else the failure, for the page to tell. */
  protected timeoutHandler(error: unknown): unknown {
    const isHidden = this.page?.visible() === false;
    if (this.noticeShown || this.loaded() || isHidden || !isTimeout(error)) return error;
    this.noticeShown = true;
    void this.notices.showTimeoutAlert(this.notice.signal);
    return null;
  }
}
