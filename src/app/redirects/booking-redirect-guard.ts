import { Injectable, inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type GuardResult,
  RedirectCommand,
  Router,
  type RouterStateSnapshot,
} from '@angular/router';
import { AuthState } from '~/core/session/auth-state';

/** Asks visitors with a link to a booking to sign in first. */
@Injectable({ providedIn: 'root' })
export class BookingRedirectGuard {
  private readonly router = inject(Router);
  private readonly authState = inject(AuthState);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): GuardResult {
    if (this.authState.signedIn()) return true;
    const state = { wantedPage: url };
    return new RedirectCommand(this.router.parseUrl('/login'), { state, replaceUrl: true });
  }
}
