import { Injectable, inject } from '@angular/core';
import { saveAllQueues } from '~/core/data/save-queue';
import { Loading } from '~/core/loading/loading';
import { AccountTraces } from '~/core/session/account-traces';
import { AuthState } from '~/core/session/auth-state';
import { CACHE_ISSUE } from '~/core/session/cache-issue';
import { writeCookie } from '~/core/session/cookies';
import { Handover } from '~/core/storage/handover';

/** Ends the session: nothing of the account stays on the device, and the application starts again. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly traces = inject(AccountTraces);
  private readonly authState = inject(AuthState);
  private readonly handover = inject(Handover);
  private isLeaving = false;

  /** Once: all requests that were under way may find their token invalid. */
  @Loading()
  async signOut(nextPage = 'overview'): Promise<void> {
    if (this.isLeaving) return;
    this.isLeaving = true;
    await saveAllQueues();
    writeCookie('vesk_logged_in', '', new Date(0));
    await this.traces.remove([CACHE_ISSUE]);
    location.assign(`/${nextPage}`);
  }

  /** Another tab has signed in or out, and the device holds what belongs to that one. Only this tab's own goes. */
  followOtherTab(): void {
    if (this.isLeaving) return;
    // From here on, a refusal of the old token must not sign the new account out.
    this.isLeaving = true;
    this.authState.endAccount();
    if (this.authState.signedIn()) {
      this.handover.clear();
      location.replace('/overview');
    } else {
      location.reload();
    }
  }
}
