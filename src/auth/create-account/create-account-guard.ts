import { Injectable, inject } from '@angular/core';
import { type ActivatedRouteSnapshot, type GuardResult, Router } from '@angular/router';
import { AuthState } from '~/core/session/auth-state';

/** Links that create an account are for visitors. Everybody else keeps the one they have. */
@Injectable({ providedIn: 'root' })
export class CreateAccountGuard {
  private readonly authState = inject(AuthState);
  private readonly router = inject(Router);

  canActivate({ paramMap }: ActivatedRouteSnapshot): GuardResult {
    // A pro's link leads guests on with their own account.
    const isGuestOfPro = this.authState.isGuest() && paramMap.has('hkId');
    return !this.authState.signedIn() || isGuestOfPro || this.router.parseUrl('/overview');
  }
}
