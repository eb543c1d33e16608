import { Injectable, inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type GuardResult,
  Router,
  type RouterStateSnapshot,
} from '@angular/router';
import { AuthGuard } from '~/core/navigation/auth-guard';
import { AuthState } from '~/core/session/auth-state';
import { AuthModalService } from './shared/auth-modal-service';
import { GuestAccountService } from './shared/guest-account-service';

/** Asks guests who they are before they book. Visitors without any account begin on the Overview page. */
@Injectable({ providedIn: 'root' })
export class GuestAccountGuard {
  private readonly authGuard = inject(AuthGuard);
  private readonly authState = inject(AuthState);
  private readonly guests = inject(GuestAccountService);
  private readonly authModal = inject(AuthModalService);
  private readonly router = inject(Router);

  async canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot): Promise<GuardResult> {
    if (!this.authState.signedIn()) return this.authGuard.canActivate(route, state);
    if (!this.guests.mustSignUpToBook() || (await this.authModal.signUpToBook(() => state.url))) return true;
    // Opens the Overview if there is no earlier page to stay on.
    return this.router.navigated ? false : this.router.parseUrl('/overview');
  }
}
