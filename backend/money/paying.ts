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

/** What the payer of a bill, or of a payment to a pro, has chosen; as the requests carry it. */
export interface Choice {
  /** The type "any" takes whatever credit there is. */
  credits_to_use?: { from_type: string; amount_to_use: number }[] | undefined;
  payment_method?: { type: 'default_payment_method' } | { type: 'payment_method'; id: number } | undefined;
}

export interface Payment extends Use {
  /** In cents; 0 does nothing. */
  amount: number;
  /** A processing fee on top of it. */
  fee?: { amount: number; percentage: number };
  /** Only this is taken. */
  choice?: Choice;
  /** Nobody is at the screen: what no card pays becomes a debt, in place of a refusal. */
  unattended?: boolean;
}

/**
 * Takes given credit, then paid-in credit, then the card of the property's group, else the primary one.
 * Without a card that pays it refuses with 402 before it has written anything.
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
    // Credit that came later pays what no card did.
    if (!cardPays) settleDebts(store, account);
    if (rest && !cardPays) tellOfDebt(backEnd, account, card);
  });
}

/** Who is not at the screen reads no refusal. Until all is paid, they are told once of each card. */
function tellOfDebt(backEnd: BackEnd, account: number, card: Stored<PaymentMethod> | undefined): void {
  const { store } = backEnd;
  const [oldest] = debtsOf(store, account);
  if (!oldest) return;
  const reason = card
    ? `Your card ending in ${card.last4}${groupsPaidBy(store, account, card)} was declined`
    : 'You have no credit card on file';
  const title = `${reason}, and a payment is owed.`;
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
 * Names the groups that the card pays for: " for the group Austin". Empty for the primary card, which pays for
 * everything else, too.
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
  /** In cents; all that was paid, unless said. */
  amount?: number;
  /** Where money that came by a charge goes: it stays as credit, unless said. */
  to?: 'credit' | 'card';
}

/**
 * Undoes `pay`, the last cent first: a debt is dropped, and each credit gets back what it gave.
 * Never more than was paid for this use, so a second call returns nothing. Returns the cents.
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
