import { Injectable, inject } from '@angular/core';
import { type GuardResult, Router } from '@angular/router';
import { AuthState } from '~/core/session/auth-state';
import { GuestAccountService } from './guest-account-service';
import { AuthModalService } from './modal/auth-modal-service';

/** Before guests book, they say who they are. */
@Injectable({ providedIn: 'root' })
export class GuestAccountGuard {
  private readonly authState = inject(AuthState);
  private readonly guests = inject(GuestAccountService);
  private readonly authModal = inject(AuthModalService);
  private readonly router = inject(Router);

  async canActivate(): Promise<GuardResult> {
    if (!this.guests.mustSignUpToBook()) return true;
    await this.authModal.openAuthModal('sign-up-to-book');
    if (!this.authState.isGuest()) return true;
    // Who came by the address itself has no page to stay on.
    return this.router.navigated ? false : this.router.parseUrl('/overview');
  }
}
