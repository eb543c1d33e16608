import { Injectable, inject } from '@angular/core';
import { type GuardResult, Router } from '@angular/router';
import { AuthState } from '~/core/session/auth-state';

/** Links that create an account are for visitors. Everybody else keeps the one they have. */
@Injectable({ providedIn: 'root' })
export class CreateAccountGuard {
  private readonly authState = inject(AuthState);
  private readonly router = inject(Router);

  canActivate(): GuardResult {
    return !this.authState.signedIn() || this.router.parseUrl('/overview');
  }
}
