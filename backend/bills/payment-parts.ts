import type {
  InvoiceCredit,
  InvoicePaymentPreview,
  PaymentPart as ShownPart,
} from '../../src/models/invoice.ts';
import { fail, type BackEnd } from '../http.ts';
import { creditsLeft, kindOfCredit, total, totalLeft } from '../money/ledger.ts';
import { pay, type Choice, type Payment } from '../money/paying.ts';
import { creditReasons, type Credit } from '../records/credit.ts';
import type { Store } from '../store.ts';

/** The fee on money from a card, also on credit that a card paid for earlier. */
const CARD_FEE_PERCENT = 2.9;

const feeOn = (amount: number, percentage: number) => ({
  amount: Math.round((amount * Math.round(percentage * 10)) / 1000),
  percentage,
});

/** What one source pays of a bill, and the fee on top. */
export interface PaymentPart extends Required<ShownPart> {
  fee: { amount: number; percentage: number };
}

function titleOf(from_type: string, credit: Credit): string {
  if (credit.from_type !== 'charge') {
    return `${credit.transferred_from?.account_name ?? creditReasons[credit.from_type]} credit`;
  }
  return from_type === 'charge' ? 'Credit loaded by card' : 'Credit loaded by bank';
}

/** The credit that can pay a pro, by kind, in the order of use. Credit loaded by card keeps back a part for its fee. */
export function creditsToUse(store: Store, account: number): InvoiceCredit[] {
  const left = creditsLeft(store, account).sort(
    (a, b) => Number(!a.transferred_from) - Number(!b.transferred_from),
  );
  const kinds = Map.groupBy(left, (credit) => kindOfCredit(store, account, credit));
  return [...kinds].flatMap(([from_type, list]) => {
    const processing_fee_percentage = from_type === 'charge' ? CARD_FEE_PERCENT : 0;
    const available_amount = Math.floor(totalLeft(list) / (1 + processing_fee_percentage / 100));
    // Skips a single cent, which can't also pay the fee.
    if (!available_amount) return [];
    return {
      title: titleOf(from_type, list[0] as Credit),
      from_type,
      available_amount,
      processing_fee_percentage,
    };
  });
}

/** Splits a sum: the chosen credit pays first, a card the rest. Preview and payment both use this. */
export function paymentParts(store: Store, account: number, amount: number, choice: Choice): PaymentPart[] {
  const offered = creditsToUse(store, account).map((credit) => ({ ...credit, taken: 0 }));
  for (const { from_type, amount_to_use } of choice.credits_to_use ?? []) {
    let wanted = amount_to_use;
    for (const credit of offered.filter((credit) => from_type === 'any' || from_type === credit.from_type)) {
      const cents = Math.min(wanted, credit.available_amount - credit.taken);
      credit.taken += cents;
      wanted -= cents;
    }
    if (wanted) fail(422, 'You do not have that much credit.');
  }
  const parts = offered
    .filter(({ taken }) => taken)
    .map(({ from_type, title, taken, processing_fee_percentage }) => ({
      from_type,
      from_type_name: title,
      amount: taken,
      fee: feeOn(taken, processing_fee_percentage),
    }));
  const rest = amount - total(parts);
  if (rest < 0) fail(422, 'The credit is more than the amount owed.');
  const card = { from_type: 'card', from_type_name: 'Credit Card', amount: rest };
  return rest ? [...parts, { ...card, fee: feeOn(rest, CARD_FEE_PERCENT) }] : parts;
}

export const isByCard = ({ from_type }: PaymentPart): boolean => from_type === 'card';

export const showPreview = (payments: PaymentPart[]): InvoicePaymentPreview => ({
  items: [{ preview: { cleaning_detail: { payments } } }],
  total_fee_amount: total(payments.map(({ fee }) => fee)),
});

/** Writes the parts into the ledger. The card goes first: only a card can refuse, and then nothing is written. */
export function bookParts(
  backEnd: BackEnd,
  account: number,
  parts: PaymentPart[],
  { payment_method, ...use }: Omit<Payment, 'amount'> & Pick<Choice, 'payment_method'>,
): void {
  for (const part of parts.toSorted((a, b) => Number(isByCard(b)) - Number(isByCard(a)))) {
    const { from_type, amount, fee } = part;
    const choice = isByCard(part)
      ? { payment_method }
      : { credits_to_use: [{ from_type, amount_to_use: amount + fee.amount }] };
    pay(backEnd, account, { ...use, amount, choice, ...(fee.amount > 0 && { fee }) });
  }
}
