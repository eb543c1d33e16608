import { Injectable, inject } from '@angular/core';
import { type ActivatedRouteSnapshot, type GuardResult, RedirectCommand, Router } from '@angular/router';
import { AuthState } from '~/core/session/auth-state';

/** A link to a booking asks visitors to sign in first. */
@Injectable({ providedIn: 'root' })
export class BookingRedirectGuard {
  private readonly router = inject(Router);
  private readonly authState = inject(AuthState);

  canActivate({ params }: ActivatedRouteSnapshot): GuardResult {
    if (this.authState.signedIn()) return true;
    const state = { bookingId: params['bookingId'] as string };
    return new RedirectCommand(this.router.parseUrl('/login'), { state, replaceUrl: true });
  }
}
