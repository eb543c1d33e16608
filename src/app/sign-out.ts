import { Injectable, inject } from '@angular/core';
import { Loading } from '~/core/loading/loading';
import { AccountTraces } from '~/core/session/account-traces';
import { CACHE_ISSUE } from '~/core/session/cache-issue';
import { writeCookie } from '~/core/session/cookies';

/** Ends the session: nothing of the account stays on the device, and the application starts again. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly traces = inject(AccountTraces);
  private isLeaving = false;

  /** Once: all requests that were under way may find their token invalid. */
  @Loading()
  async signOut(): Promise<void> {
    if (this.isLeaving) return;
    this.isLeaving = true;
    writeCookie('vesk_logged_in', '', new Date(0));
    await this.traces.remove([CACHE_ISSUE]);
    location.assign('/overview');
  }
}
