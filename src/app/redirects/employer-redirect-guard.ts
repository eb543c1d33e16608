import { Injectable, inject } from '@angular/core';
import { type GuardResult, Router } from '@angular/router';
import { MeService } from '~/account/shared/me-service';
import { AuthState } from '~/core/session/auth-state';
import { EMPLOYER_DASHBOARD } from '~/employer/shared/dashboard-path';

/** Leads employers from the Overview to their own dashboard. */
@Injectable({ providedIn: 'root' })
export class EmployerRedirectGuard {
  private readonly router = inject(Router);
  private readonly authState = inject(AuthState);
  private readonly me = inject(MeService);

  async canActivate(): Promise<GuardResult> {
    if (!this.authState.signedIn()) return true;
    return (await this.me.getAccType()) !== 'employer' || this.router.parseUrl(`/${EMPLOYER_DASHBOARD}`);
  }
}
