import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { credits, debits, type Use } from '../records/credit.ts';
import { groups } from '../records/group.ts';
import { findJob } from '../records/job.ts';
import { notifications, notify } from '../records/notification.ts';
import { billCards, cardFor, type PaymentMethod } from '../records/payment-method.ts';
import type { Store, Stored } from '../store.ts';
import { checkCents, creditCharge, declined, noCard, recordCharge, usableMethod } from './charging.ts';
import {
  book,
  changeLeft,
  creditsLeft,
  debitsFor,
  debtsOf,
  kindOfCredit,
  settleDebts,
  sourcesOf,
  total,
  type Source,
} from './ledger.ts';

/** How the payer wants to pay a bill or a pro, as the requests send it. */
export interface Choice {
  /** The type "any" takes any credit. */
  credits_to_use?: { from_type: string; amount_to_use: number }[] | undefined;
  payment_method?: { type: 'default_payment_method' } | { type: 'payment_method'; id: number } | undefined;
}

export interface Payment extends Use {
  /** In cents. With 0, nothing happens. */
  amount: number;
  /** A processing fee on top. */
  fee?: { amount: number; percentage: number };
  /** If set, only these credits and methods pay. */
  choice?: Choice;
  /** Whether nobody is at the screen. Then the account owes what no card pays, and nothing is refused. */
  unattended?: boolean;
}

/**
 * Takes gifts first, then paid-in credit, then the card of the property's group, or else the primary card. If no card
 * pays, the request ends with 402 and nothing is written, unless `unattended` is set.
 *
 *     pay(backEnd, account, { purpose: 'job', job_id: job.id, amount: booking.price });
 */
export function pay(backEnd: BackEnd, account: number, payment: Payment): void {
  const { store } = backEnd;
  const { amount, fee, choice, unattended, ...use } = payment;
  const due = amount + (fee?.amount ?? 0);
  if (due === 0) return;
  checkCents(due);
  const address_id = use.address_id ?? (use.job_id && findJob(store, account, use.job_id).address_id);

  const sources = choice
    ? chosenSources(store, account, choice, use.homekeeper_id)
    : sourcesOf(creditsLeft(store, account).filter(({ created_at }) => created_at <= now()));
  const rest = Math.max(0, due - total(sources));
  const card = rest ? chosenCard(store, account, choice, { ...use, address_id }) : undefined;
  const cardPays = card?.card?.declines_charges === false;
  if (rest && !cardPays && !unattended) (card ? declined : noCard)();

  store.transaction(() => {
    if (card) {
      const status = cardPays ? 'succeeded' : 'failed';
      const charge = recordCharge(store, account, card, { amount: rest, status });
      if (cardPays) sources.push({ credit_id: creditCharge(store, account, charge).id, amount: rest });
    }
    const debit = { ...use, ...(address_id && { address_id }), created_at: now() };
    book(store, account, { ...debit, amount }, sources);
    if (fee) {
      const { amount, percentage: fee_percentage } = fee;
      book(store, account, { ...debit, purpose: 'processing_fee', amount, fee_percentage }, sources);
    }
    // If no card paid, credit that was added after the payment fell due pays the debt.
    if (!cardPays) settleDebts(store, account);
    if (rest && !cardPays) tellOfDebt(backEnd, account, card);
  });
}

/**
 * Tells the account that it owes money, because nobody was there to read a refusal. Until all is paid, each card is
 * mentioned only once.
 */
function tellOfDebt(backEnd: BackEnd, account: number, card: Stored<PaymentMethod> | undefined): void {
  const { store } = backEnd;
  const [oldest] = debtsOf(store, account);
  if (!oldest) return;
  const forGroups = card ? groupsPaidBy(store, account, card) : '';
  const reason = card
    ? `Your card ending in ${card.last4}${forGroups} was declined`
    : 'You have no credit card on file';
  const place = forGroups && ' You can replace the card under "Groups".';
  const title = `${reason}, and a payment is owed.${place}`;
  const told = store.list(notifications, account).filter(({ created_at }) => created_at >= oldest.created_at);
  if (told.some((notification) => notification.title === title)) return;
  notify(backEnd, account, {
    address_id: null,
    template_key: 'customer.payment_failed',
    title,
    page_data: { name: 'billing_page', data: {} },
  });
}

/**
 * Names the groups for which the card pays: " for the group Austin". Empty for the primary card, which also pays for
 * everything else.
 */
function groupsPaidBy(store: Store, account: number, card: Stored<PaymentMethod>): string {
  const names = card.is_primary
    ? []
    : card.group_ids.flatMap((id) => store.get(groups, account, id)?.name ?? []);
  return names.length ? ` for the group ${names.join(' and the group ')}` : '';
}

function chosenSources(store: Store, account: number, choice: Choice, pro: number | undefined): Source[] {
  const left = [...(pro ? creditsLeft(store, account, pro) : []), ...creditsLeft(store, account)];
  const sources: Source[] = [];
  for (const { from_type, amount_to_use } of choice.credits_to_use ?? []) {
    let wanted = amount_to_use;
    if (wanted) checkCents(wanted);
    for (const credit of left) {
      if (from_type !== 'any' && from_type !== kindOfCredit(store, account, credit)) continue;
      const amount = Math.min(wanted, credit.amount_left);
      sources.push({ credit_id: credit.id, amount });
      credit.amount_left -= amount;
      wanted -= amount;
    }
    if (wanted) fail(422, 'You do not have that much credit.');
  }
  return sources;
}

function chosenCard(
  store: Store,
  account: number,
  choice: Choice | undefined,
  { address_id, invoice_id }: Pick<Use, 'address_id' | 'invoice_id'>,
): Stored<PaymentMethod> | undefined {
  const chosen = choice?.payment_method;
  if (choice && !chosen) fail(422, 'The credit does not cover this payment. Please choose a card.');
  if (chosen?.type !== 'payment_method') return cardFor(store, account, address_id);
  const own = store.get(billCards, account, chosen.id);
  if (own && own.invoice_id === invoice_id) return own;
  const method = usableMethod(store, account, chosen.id);
  return method.card ? method : fail(422, 'Please choose a card.');
}

interface Return extends Use {
  /** In cents. By default everything that was paid. */
  amount?: number;
  /** Where money from a charge goes. By default it stays in the account as credit. */
  to?: 'credit' | 'card';
}

/**
 * Undoes `pay` in reverse order: debts are dropped, and each credit gets back what it gave. Never returns more than was
 * paid for this use: without an `amount`, a second call returns nothing. Returns the amount in cents.
 *
 *     giveBack(backEnd, account, { purpose: 'job', job_id: job.id });
 */
export function giveBack({ store }: Pick<BackEnd, 'store'>, account: number, what: Return): number {
  const { amount = Infinity, to = 'credit', ...use } = what;
  return store.transaction(() => {
    let returned = 0;
    for (const { id, ...debit } of debitsFor(store, account, use).reverse()) {
      const cents = Math.min(debit.amount, amount - returned);
      if (cents <= 0) break;
      returned += cents;
      if (cents === debit.amount) store.remove(debits, account, id);
      else store.update(debits, account, id, { amount: debit.amount - cents });

      const credit = debit.credit_id && store.get(credits, account, debit.credit_id);
      if (!credit) continue;
      if (to === 'card' && credit.charge_id) {
        store.create(debits, account, { ...debit, purpose: 'refund', amount: cents, created_at: now() });
      } else changeLeft(store, account, credit.id, cents);
    }
    if (returned) settleDebts(store, account);
    return returned;
  });
}
