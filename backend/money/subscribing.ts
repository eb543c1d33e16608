import { DateTime } from 'luxon';
import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { accounts } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { cardFor } from '../records/payment-method.ts';
import {
  findPlanType,
  isFree,
  subscriptionInvoices,
  subscriptionOf,
  subscriptions,
  type PlanType,
  type Subscription,
} from '../records/subscription.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { loadCredit, noCard } from './charging.ts';
import { balanceOf } from './ledger.ts';
import { pay, type Payment } from './paying.ts';

/**
 * Charges the primary card for what is owed, ends a suspension and changes the plan: with the next cycle while a paid
 * period runs, otherwise at once. Choosing the present plan cancels a change that has not begun.
 */
export function subscribe(
  backEnd: BackEnd,
  account: number,
  { plan_type_key }: { plan_type_key: string },
): void {
  const { store } = backEnd;
  store.transaction(() => {
    const current = subscriptionOf(store, account);
    const isSamePlan = plan_type_key === current.plan.key;
    const plan = isSamePlan
      ? current.plan
      : (findPlanType(plan_type_key) ?? fail(422, 'There is no such plan.'));

    const amount = -balanceOf(store, account);
    if (amount > 0) {
      loadCredit(backEnd, account, {
        payment_method_id: (cardFor(store, account) ?? noCard()).id,
        amount,
      });
    }
    store.update(accounts, platform, account, { suspended_at: null });

    const booked = nextSubscription(store, account);
    if (booked) store.remove(subscriptions, account, booked.id);
    const { next_charge_on } = current;
    const periodRuns = next_charge_on !== null && next_charge_on > now();
    if (isSamePlan && periodRuns) return;
    const next = isSamePlan
      ? current
      : store.create(subscriptions, account, { plan, state: 'next', next_charge_on });
    if (!periodRuns || !wasCharged(store, account, current)) beginPeriod(backEnd, account, next);
  });
}

/** Begins the next cycle, with the plan that was chosen for it. The account owes what credit and card don't pay. */
export function renewSubscription(backEnd: BackEnd, account: number): void {
  const { store } = backEnd;
  const subscription = nextSubscription(store, account) ?? subscriptionOf(store, account);
  beginPeriod(backEnd, account, subscription, { unattended: true });
}

/** Begins each cycle on its day. A plan that was cancelled because of a failed payment doesn't renew. */
export const subscriptionsRenew = timedChange({
  kind: subscriptions,
  due: (_backEnd, _account, { state, next_charge_on }) =>
    state === 'current' && next_charge_on ? Date.parse(next_charge_on) : undefined,
  run(backEnd, account) {
    if (!backEnd.store.get(accounts, platform, account)?.suspended_at) renewSubscription(backEnd, account);
  },
});

const nextSubscription = (store: Store, account: number): Stored<Subscription> | undefined =>
  store.list(subscriptions, account).find(({ state }) => state === 'next');

const wasCharged = (store: Store, account: number, { id }: Stored<Subscription>): boolean =>
  !!store.list(subscriptionInvoices, account).findLast(({ subscription_id }) => subscription_id === id)
    ?.total_amount;

/** Makes the subscription the current one, and bills one period. */
function beginPeriod(
  backEnd: BackEnd,
  account: number,
  { id, plan }: Stored<Subscription>,
  options: Pick<Payment, 'unattended'> = {},
): void {
  const { store } = backEnd;
  const end = endOfPeriod(store, account, plan);
  store.transaction(() => {
    store.update(subscriptions, account, subscriptionOf(store, account).id, { state: 'ended' });
    store.update(subscriptions, account, id, { state: 'current', next_charge_on: isFree(plan) ? null : end });
    if (isFree(plan)) return;
    const amount = costOf(plan, store.ids(addresses, account).length);
    const invoice = store.create(subscriptionInvoices, account, {
      subscription_id: id,
      start_date: now().slice(0, 10),
      end_date: end.slice(0, 10),
      total_amount: amount,
    });
    pay(backEnd, account, {
      purpose: 'subscription',
      subscription_invoice_id: invoice.id,
      amount,
      ...options,
    });
  });
}

/** The end of a period that begins now. A plan that began on the 31st returns to the 31st after a shorter month. */
function endOfPeriod(store: Store, account: number, plan: PlanType): string {
  const begin = DateTime.utc();
  const end = begin.plus(plan.renewal_frequency === 'yearly' ? { years: 1 } : { months: 1 });
  const last = store.list(subscriptionInvoices, account).at(-1);
  const lastDay = last?.end_date === begin.toISODate() ? Number(last.start_date.slice(-2)) : 0;
  const day = Math.min(Math.max(begin.day, lastDay), end.daysInMonth ?? 28);
  return end.set({ day }).toJSDate().toISOString();
}

function costOf({ amount, debit_strategies }: PlanType, properties: number): number {
  const { amount_by_address = 0, number_of_free_addresses = 0 } = debit_strategies.debit_by_address ?? {};
  return amount + amount_by_address * Math.max(0, properties - number_of_free_addresses);
}
