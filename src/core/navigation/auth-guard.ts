import { Injectable, inject } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type GuardResult,
  RedirectCommand,
  Router,
  type RouterStateSnapshot,
} from '@angular/router';
import { AuthState } from '../session/auth-state';

/** Sends visitors to the Overview page. A sign-in there opens the `wantedPage`. */
@Injectable({ providedIn: 'root' })
export class AuthGuard {
  private readonly authState = inject(AuthState);
  private readonly router = inject(Router);

  canActivate(_route: ActivatedRouteSnapshot, { url }: RouterStateSnapshot): GuardResult {
    if (this.authState.signedIn()) return true;
    return new RedirectCommand(this.router.parseUrl('/overview'), { state: { wantedPage: url } });
  }
}
