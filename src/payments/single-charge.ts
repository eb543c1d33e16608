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

/** `name` tells what is paid. `read` brings the list in which it shows, past the cache: else the account's charges. */
export interface ChargeList {
  name: string;
  read?: () => Promise<readonly Charge[]>;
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

  constructor(list: () => ChargeList = () => ({ name: 'all' })) {
    const { customerCharges } = inject(AccountBillingService);
    this.creation = new SingleCreation<Charge>(
      () => {
        const { name, read = customerCharges.fetch } = list();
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
