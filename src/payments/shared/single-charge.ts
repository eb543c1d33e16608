import { inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { SingleCreation } from '~/core/data/single-creation';
import { formatCents } from '~/core/format/v-currency-pipe';
import { WrapperLocalStorageService } from '~/core/storage/wrapper-local-storage-service';
import { translate } from '~/core/translation/translation-service';
import { AccountBillingService } from './account-billing-service';

interface Charge {
  id: number;
  amount: number;
  status?: string;
}

/**
 * `name` identifies what is paid. `read` gets the list that shows the payment, past the cache: by default the account's
 * charges.
 */
export interface ChargeList {
  name: string;
  read?: () => Promise<readonly Charge[]>;
}

/**
 * Where the device notes the charges that a page has matched to its own payment. A charge doesn't say what it has paid,
 * so another page could take it for its own.
 */
const SETTLED = 'settledCharges';
const SETTLED_KEPT = 50;

/** Nothing more was charged, because an earlier try with another sum had arrived. The message is translated. */
export class EarlierCharge extends Error {
  constructor(former: number, amount: number) {
    const sums = { former: formatCents(former), amount: formatCents(amount) };
    super(translate('Your earlier {former} went through. Press again for another {amount}.', sums));
  }
}

/**
 * Sends a page's charge only once, even if an answer is lost. The account's charges, or another list, show whether it
 * has arrived. Create it where `inject()` works.
 *
 *     private readonly charge = new SingleCharge(() => ({ name: 'credit' }));
 *     await this.charge.send(cents, () => this.paymentMethods.addCredit(methodId, cents));
 */
export class SingleCharge {
  private readonly queries = inject(QueryClient);
  private readonly storage = inject(WrapperLocalStorageService);
  private readonly creation: SingleCreation<Charge>;

  constructor(private readonly list: () => ChargeList) {
    const { customerCharges } = inject(AccountBillingService);
    const readCharges = async () => {
      const charges = await customerCharges.fetch();
      const settled = this.settledIds();
      return charges.filter(({ id }) => !settled.includes(id));
    };
    this.creation = new SingleCreation<Charge>(
      () => {
        const { name, read = readCharges } = list();
        return { key: ['billing', 'sent charges', name], fetch: read, age: 0 };
      },
      ({ amount }) => [amount],
      ({ status }) => status === 'failed' || status === 'canceled',
    );
  }

  /**
   * Resolves once the money is charged, by this try or by an earlier one without an answer. If the earlier try had
   * another sum, fails with `EarlierCharge`, and the next try charges the new sum as well.
   */
  async send(amount: number, request: () => Promise<{ id: number } | void>): Promise<void> {
    const settleOwn = (id: number) => {
      if (!this.list().read) this.settle(id);
    };
    let charged = amount;
    await this.creation.save([amount], {
      create: async () => {
        const charge = await request();
        if (charge) settleOwn(charge.id);
      },
      update: async (id, arrived) => {
        settleOwn(id);
        charged = arrived.amount;
      },
    });
    this.queries.invalidate(...MONEY);
    if (charged !== amount) throw new EarlierCharge(charged, amount);
  }

  private settledIds(): number[] {
    return this.storage.getMultipleData<number[]>(SETTLED) ?? [];
  }

  private settle(id: number): void {
    this.storage.setMultipleData(SETTLED, [...this.settledIds().slice(1 - SETTLED_KEPT), id]);
  }
}
