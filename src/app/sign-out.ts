import { Injectable, inject } from '@angular/core';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { forgetAllQueues, saveAllQueues } from '~/core/data/save-queue';
import { Loading } from '~/core/loading/loading';
import { Leaving } from '~/core/navigation/leaving';
import { AccountTraces } from '~/core/session/account-traces';
import { AuthState } from '~/core/session/auth-state';
import { ACCOUNT_DELETED, CACHE_ISSUE } from '~/core/session/cache-issue';
import { writeCookie } from '~/core/session/cookies';
import { Viewer } from '~/core/session/viewer';
import { Handover } from '~/core/storage/handover';
import { UtilService } from '~/core/util/util-service';
import { endPush } from '~/messages/push-sdk';

/** Ends the session: nothing of the account stays on the device, and the application starts again. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly traces = inject(AccountTraces);
  private readonly authState = inject(AuthState);
  private readonly handover = inject(Handover);
  private readonly authModal = inject(AuthModalService);
  private readonly leaving = inject(Leaving);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  private isLeaving = false;

  /** Signs out only once, even if several requests find their token invalid. */
  @Loading()
  async signOut(nextPage = 'overview'): Promise<void> {
    if (this.isLeaving) return;
    this.isLeaving = true;
    await saveAllQueues();
    // Drops what could not be saved, so that the browser does not ask about it.
    forgetAllQueues();
    endPush();
    writeCookie('vesk_logged_in', '', new Date(0));
    await this.traces.remove([CACHE_ISSUE, ACCOUNT_DELETED]);
    location.assign(`/${nextPage}`);
  }

  /**
   * Asks for a new sign-in when the back end has ended the session, perhaps in the middle of a save. The page waits,
   * out of sight, until its user has signed in again. Guests can't, so they are signed out.
   */
  async askToSignInAgain(): Promise<void> {
    if (this.isLeaving || this.authState.hasEnded()) return;
    if (this.authState.isGuest() || !this.viewer.userId()) return this.signOut();
    this.authState.hasEnded.set(true);
    this.util.showError('You have been signed out. Please sign in again.');
    while (this.authState.hasEnded()) {
      await this.authModal.openAuthModal('sign-in');
      if (this.authState.hasEnded() && (await this.leaving.leaveAll(() => true))) return this.signOut();
    }
  }

  /** Restarts the application when another tab signs in or out. The device's data are that tab's now, so they stay. */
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
