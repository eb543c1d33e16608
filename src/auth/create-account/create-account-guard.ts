import { Injectable, inject } from '@angular/core';
import { type ActivatedRouteSnapshot, type GuardResult, Router } from '@angular/router';
import { AuthState } from '~/core/session/auth-state';

/** Lets visitors follow links that create an account. Everybody else keeps their account. */
@Injectable({ providedIn: 'root' })
export class CreateAccountGuard {
  private readonly authState = inject(AuthState);
  private readonly router = inject(Router);

  canActivate({ paramMap }: ActivatedRouteSnapshot): GuardResult {
    // Guests may follow a pro's link, and go on with their own account.
    const isGuestOfPro = this.authState.isGuest() && paramMap.has('hkId');
    return !this.authState.signedIn() || isGuestOfPro || this.router.parseUrl('/overview');
  }
}
