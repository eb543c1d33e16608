import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PlanSubscriptionService } from '../shared/plan-subscription-service';

export interface Standing {
  /** Whether the account has owed money for more than a day. */
  owes: boolean;
  isSuspended: boolean;
}

/** Reads whether the account's payments are in order. Call it where `inject()` works. */
export function accountStanding() {
  const client = inject(ClientService);
  const plans = inject(PlanSubscriptionService);
  // Never from the cache: a renewal fails while nobody is at the screen.
  const me = query(() => ({ ...client.me, age: 0 }));
  const hasNegativeBalance = query(() => ({ ...plans.hasNegativeBalance, age: 0 }));
  return {
    reads: together(me, hasNegativeBalance),
    standing: computed((): Standing => ({
      owes: !!hasNegativeBalance.data(),
      isSuspended: !!me.data()?.suspended_at,
    })),
  };
}
