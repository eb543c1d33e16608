import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { Viewer } from '~/core/session/viewer';
import { hasRentalTerms } from '~/models/account-type';
import type { NextCleaning } from '~/models/next-cleaning';
import { type PricedCleaningType, findPlan, getCleaningTypes } from '../services/classic/cleaning-types';

const RENTAL_PLANS = ['vesk', 'plus', 'vesk_xl', 'turnover_vesk', 'turnover_plus', 'sturdy'];
const REGULAR_PLANS = ['vesk', 'plus', 'vesk_xl', 'sturdy'];

/** The plan of the current property, in the form of the earlier interface. */
@Injectable({ providedIn: 'root' })
export class PlanDataService {
  private readonly http = inject(HttpClientService);
  private readonly viewer = inject(Viewer);

  /** Null if there is no plan, or no job of it to come. */
  async getNextCleaning(planId = Number(localStorage.getItem('plan_id'))): Promise<NextCleaning | null> {
    if (!planId) return null;
    const next = await this.http.get<NextCleaning | null>(api`api/v1/plans/${planId}/next-cleaning`);
    if (next) {
      localStorage.setItem('job_id', String(next.id));
      localStorage.setItem('plan_type', next.cleaning_service_type);
    }
    return next;
  }

  getPlanType(): string | null {
    return localStorage.getItem('plan_type');
  }

  /** The packages that are offered to this type of account. */
  updatePlansPrice(): PricedCleaningType[] {
    const types = hasRentalTerms(this.viewer.accountType()) ? RENTAL_PLANS : REGULAR_PLANS;
    return types.flatMap((type) => findPlan(getCleaningTypes(), type) ?? []);
  }

  async cancelPlan(planId: number, feedback: string): Promise<void> {
    await this.http.put(api`api/v1/me/plans/${planId}/cancel`, { feedback });
    for (const key of ['plan', 'plan_id']) localStorage.removeItem(key);
  }
}
