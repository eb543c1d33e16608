import { inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { SingleCreation } from '~/core/data/single-creation';
import { AccountBillingService } from './account-billing-service';

interface Charge {
  id: number;
  amount: number;
  status?: string;
}

/** Where a charge shows once it has arrived. `name` tells what is paid by it, `read` goes past the cache. */
export interface ChargeList {
  name: string;
  read: () => Promise<readonly Charge[]>;
}

/**
 * Sends a page's charge so that it is made once, also when an answer is lost. The account's charges decide whether it
 * has arrived, or another list. Create it where `inject()` works.
 *
 *     private readonly charge = new SingleCharge();
 *     await this.charge.send(cents, () => this.paymentMethods.addCredit(methodId, cents));
 */
export class SingleCharge {
  private readonly queries = inject(QueryClient);
  private readonly creation: SingleCreation<Charge>;

  constructor(list?: () => ChargeList) {
    const all = { name: 'all', read: inject(AccountBillingService).customerCharges.fetch };
    this.creation = new SingleCreation<Charge>(
      () => {
        const { name, read } = list?.() ?? all;
        return { key: ['billing', 'sent charges', name], fetch: read, age: 0 };
      },
      ({ amount }) => [amount],
      ({ status }) => status === 'failed' || status === 'canceled',
    );
  }

  /** Resolves once the money is charged, by this try or by the unanswered one before it. */
  async send(amount: number, request: () => Promise<unknown>): Promise<void> {
    await this.creation.save([amount], { create: request, update: async () => undefined });
    this.queries.invalidate(...MONEY);
  }
}
