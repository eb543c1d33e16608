import { InjectionToken, inject } from '@angular/core';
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

/** The account's charges whose page is known: they do not tell what they paid, so another page could take them for its own. */
const SETTLED = new InjectionToken('SETTLED', { factory: () => new Set<number>() });

/**
 * Sends a page's charge so that it is made once, also when an answer is lost. The account's charges decide whether it
 * has arrived, or another list. Create it where `inject()` works.
 *
 *     private readonly charge = new SingleCharge(() => ({ name: 'credit' }));
 *     await this.charge.send(cents, () => this.paymentMethods.addCredit(methodId, cents));
 */
export class SingleCharge {
  private readonly queries = inject(QueryClient);
  private readonly settled = inject(SETTLED);
  private readonly creation: SingleCreation<Charge>;

  constructor(private readonly list: () => ChargeList) {
    const { customerCharges } = inject(AccountBillingService);
    const readCharges = async () => (await customerCharges.fetch()).filter(({ id }) => !this.settled.has(id));
    this.creation = new SingleCreation<Charge>(
      () => {
        const { name, read = readCharges } = list();
        return { key: ['billing', 'sent charges', name], fetch: read, age: 0 };
      },
      ({ amount }) => [amount],
      ({ status }) => status === 'failed' || status === 'canceled',
    );
  }

  /** Resolves once the money is charged, by this try or by the unanswered one before it. */
  async send(amount: number, request: () => Promise<{ id: number } | void>): Promise<void> {
    const settle = (id: number) => {
      if (!this.list().read) this.settled.add(id);
    };
    await this.creation.save([amount], {
      create: async () => {
        const charge = await request();
        if (charge) settle(charge.id);
      },
      update: async (id) => settle(id),
    });
    this.queries.invalidate(...MONEY);
  }
}
