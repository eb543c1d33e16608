import { Injectable, inject } from '@angular/core';
import { type GuardResult, Router } from '@angular/router';
import { AuthState } from '../session/auth-state';

/** Sends visitors to the Overview page. */
@Injectable({ providedIn: 'root' })
export class AuthGuard {
  private readonly authState = inject(AuthState);
  private readonly router = inject(Router);

  canActivate(): GuardResult {
    return this.authState.signedIn() || this.router.parseUrl('/overview');
  }
}
