import { InjectionToken, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { isRefusal } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { AccountBillingService } from './account-billing-service';

interface Charge {
  id: number;
  amount: number;
  status?: string;
}

/** Where a charge shows once it has arrived. `read` goes past the cache: a read under way may be from before it. */
export interface ChargeList {
  name: string;
  read: () => Promise<readonly Charge[]>;
}

/** A charge that was sent without an answer, and the charges like it that were there before. */
interface Unanswered {
  list: string;
  amount: number;
  earlierIds: number[];
  sentAt: number;
}

/** The last one of any page: who is told of a failure may well leave, come back and try the same again. */
const LATEST = new InjectionToken<{ charge?: Unanswered }>('LATEST', { factory: () => ({}) });
const COMING_BACK_MS = 10 * 60_000;

/**
 * Sends a page's charge so that it is made once. A charge may arrive though its answer is lost, so the account's
 * charges (or another list) decide: they are read after such a failure, and again before the next try. Create it where `inject()` works.
 *
 *     private readonly charge = new SingleCharge();
 *     await this.charge.send(cents, () => this.paymentMethods.addCredit(methodId, cents));
 */
export class SingleCharge {
  private readonly queries = inject(QueryClient);
  private readonly billing = inject(AccountBillingService);
  private readonly params = inject(PageParams);
  private readonly latest = inject(LATEST);
  private readonly list: ChargeList;

  constructor(list?: ChargeList) {
    this.list = list ?? { name: 'charges', read: this.billing.customerCharges.fetch };
  }

  /** Resolves once the money is charged, by this try or by the unanswered one before it. */
  async send(amount: number, request: () => Promise<unknown>): Promise<void> {
    const charges = await this.list.read();
    const earlier = this.params.get<Unanswered>('unansweredCharge') ?? this.leftBehind(amount);
    if (!earlier || !hasArrived(earlier, charges)) {
      const earlierIds = charges.filter((charge) => charge.amount === amount).map(({ id }) => id);
      await this.attempt({ list: this.list.name, amount, earlierIds, sentAt: Date.now() }, request);
    }
    this.remember(undefined);
    this.queries.invalidate(...MONEY);
  }

  private async attempt(charge: Unanswered, request: () => Promise<unknown>): Promise<void> {
    this.remember(charge);
    try {
      await request();
    } catch (error) {
      if (isRefusal(error)) this.remember(undefined);
      else if (hasArrived(charge, await this.list.read().catch(() => []))) return;
      throw error;
    }
  }

  private leftBehind(amount: number): Unanswered | undefined {
    const { charge } = this.latest;
    const isSame = charge?.amount === amount && charge.list === this.list.name;
    return isSame && Date.now() - charge.sentAt < COMING_BACK_MS ? charge : undefined;
  }

  /** With the page too, so that it outlives a reload. */
  private remember(unansweredCharge: Unanswered | undefined): void {
    this.latest.charge = unansweredCharge;
    this.params.set({ unansweredCharge });
  }
}

function hasArrived({ amount, earlierIds }: Unanswered, charges: readonly Charge[]): boolean {
  return charges.some(
    (charge) =>
      charge.amount === amount &&
      !earlierIds.includes(charge.id) &&
      charge.status !== 'failed' &&
      charge.status !== 'canceled',
  );
}
