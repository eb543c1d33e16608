import { now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import {
  charges,
  creditReasons,
  credits,
  debits,
  type Credit,
  type CreditReason,
  type Debit,
  type Use,
} from '../records/credit.ts';
import { paymentMethods } from '../records/payment-method.ts';
import type { Store, Stored } from '../store.ts';

export const total = (records: readonly { amount: number }[]): number =>
  records.reduce((sum, { amount }) => sum + amount, 0);

export const totalLeft = (records: readonly Credit[]): number =>
  records.reduce((sum, { amount_left }) => sum + amount_left, 0);

/** The remaining credit, in the order in which it is spent: gifts before paid-in credit, the oldest first. */
export const creditsLeft = (store: Store, account: number, pro: number | null = null): Stored<Credit>[] =>
  store
    .between(credits, account, 'amount_left', [1, Infinity])
    .filter((credit) => credit.homekeeper_id === pro)
    .sort(
      (a, b) =>
        Number(a.from_type === 'charge') - Number(b.from_type === 'charge') ||
        a.created_at.localeCompare(b.created_at),
    );

/**
 * The name by which a payment chooses this credit: "pro_credit", "charge" or "bank_charge" for paid-in credit, or the
 * reason of a gift.
 */
export function kindOfCredit(store: Store, account: number, credit: Credit): string {
  if (credit.homekeeper_id) return 'pro_credit';
  const charge = credit.charge_id && store.get(charges, account, credit.charge_id);
  const type = charge && (charge.type ?? store.get(paymentMethods, account, charge.payment_method_id)?.type);
  return type === 'us_bank_account' ? 'bank_charge' : credit.from_type;
}

/** Debits that could not be paid when they were due, the oldest first. */
export const debtsOf = (store: Store, account: number): Stored<Debit>[] =>
  store
    .list(debits, account)
    .filter(({ credit_id }) => credit_id === null)
    .sort((a, b) => a.created_at.localeCompare(b.created_at));

/** The account's balance in cents. Negative if it owes money. */
export const balanceOf = (store: Store, account: number): number =>
  totalLeft(creditsLeft(store, account)) - total(debtsOf(store, account));

/** What was paid or is owed for a use, the oldest first. Missing fields match everything. */
export function debitsFor(store: Store, account: number, use: Partial<Use>): Stored<Debit>[] {
  const candidates = use.job_id
    ? store.where(debits, account, 'job_id', use.job_id)
    : store.list(debits, account);
  const wanted = Object.entries(use) as [keyof Use, unknown][];
  return candidates.filter(
    (debit) =>
      debit.purpose !== 'refund' &&
      wanted.every(([field, value]) => value === undefined || debit[field] === value),
  );
}

/** What was paid or is owed for a use, in cents: `paidFor(store, account, { purpose: 'job', job_id })`. */
export const paidFor = (store: Store, account: number, use: Partial<Use>): number =>
  total(debitsFor(store, account, use));

/** How many cents may be taken from a credit. */
export interface Source {
  credit_id: number;
  amount: number;
}

export const sourcesOf = (list: readonly Stored<Credit>[]): Source[] =>
  list.map(({ id, amount_left }) => ({ credit_id: id, amount: amount_left }));

/** Books a debit against the sources in turn, and reduces them. The account owes what they don't cover. */
export function book(
  store: Store,
  account: number,
  debit: Omit<Debit, 'credit_id'>,
  sources: Source[],
): void {
  let open = debit.amount;
  for (const source of sources) {
    const amount = Math.min(open, source.amount);
    if (!amount) continue;
    changeLeft(store, account, source.credit_id, -amount);
    store.create(debits, account, { ...debit, amount, credit_id: source.credit_id });
    source.amount -= amount;
    open -= amount;
  }
  if (open) store.create(debits, account, { ...debit, amount: open, credit_id: null });
}

export function changeLeft(store: Store, account: number, credit: number, cents: number): void {
  store.update(credits, account, credit, ({ amount_left }) => ({ amount_left: amount_left + cents }));
}

/** Pays debts from the present credit. Call it whenever credit was added. */
export function settleDebts(store: Store, account: number): void {
  const debts = debtsOf(store, account);
  const sources = debts.length ? sourcesOf(creditsLeft(store, account)) : [];
  for (const { id, ...debt } of debts) {
    if (!total(sources)) return;
    store.remove(debits, account, id);
    book(store, account, debt, sources);
  }
}

export interface Gift {
  /** In cents. */
  amount: number;
  reason: CreditReason;
  /** The job that the credit makes up for. */
  job_id?: number;
  /** The credit's name in the balance: "gift from Aunt Clara". By default the reason decides. */
  label?: string;
  /** The name of the account that gives the credit. */
  from?: string;
  /** If set, the credit can only pay this pro. */
  homekeeper_id?: number;
  code?: string;
}

/**
 * Adds credit for which the customer has not paid.
 *
 *     addCredit(backEnd, account, { amount, reason: 'no_show', job_id });
 */
export function addCredit({ store }: BackEnd, account: number, gift: Gift): Stored<Credit> {
  return store.transaction(() => {
    const credit = store.create(credits, account, {
      amount: gift.amount,
      amount_left: gift.amount,
      from_type: gift.reason,
      charge_id: null,
      label: gift.label ?? `${creditReasons[gift.reason]} credit`,
      added_by: gift.job_id ? 'cleaning' : 'concierge',
      transferred_from: gift.from ? { account_name: gift.from } : null,
      job_id: gift.job_id ?? null,
      homekeeper_id: gift.homekeeper_id ?? null,
      ...(gift.code && { code: gift.code }),
      created_at: now(),
    });
    settleDebts(store, account);
    return credit;
  });
}
