import { Injectable, inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type GuardResult,
  Router,
  type RouterStateSnapshot,
} from '@angular/router';
import { AuthState } from '~/core/session/auth-state';
import { AuthModalService } from './shared/auth-modal-service';
import { GuestAccountService } from './shared/guest-account-service';

/** Before guests book, they say who they are. Visitors without any account begin on the Overview page. */
@Injectable({ providedIn: 'root' })
export class GuestAccountGuard {
  private readonly authState = inject(AuthState);
  private readonly guests = inject(GuestAccountService);
  private readonly authModal = inject(AuthModalService);
  private readonly router = inject(Router);

  async canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): Promise<GuardResult> {
    if (!this.authState.signedIn()) return this.router.parseUrl('/overview');
    if (!this.guests.mustSignUpToBook() || (await this.authModal.signUpToBook(() => url))) return true;
    // Who came by the address itself has no page to stay on.
    return this.router.navigated ? false : this.router.parseUrl('/overview');
  }
}
