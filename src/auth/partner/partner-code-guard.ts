import { Injectable, inject } from '@angular/core';
import { type ActivatedRouteSnapshot, type GuardResult, Router } from '@angular/router';
import { isFlowType } from '../first-property/flows';

/** Opens the Overview with the partner's offer if a link has a partner's code in place of a way to sign up. */
@Injectable({ providedIn: 'root' })
export class PartnerCodeGuard {
  private readonly router = inject(Router);

  canActivate({ params }: ActivatedRouteSnapshot): GuardResult {
    const partner = params['flowType'] as string;
    return isFlowType(partner) || this.router.createUrlTree(['/overview'], { queryParams: { partner } });
  }
}
