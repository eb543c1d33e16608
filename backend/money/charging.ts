import { randomUUID } from 'node:crypto';
import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { charges, credits, type Charge, type Credit } from '../records/credit.ts';
import { cardFor, paymentMethods, type PaymentMethod } from '../records/payment-method.ts';
import type { Store, Stored } from '../store.ts';
import { settleDebts } from './ledger.ts';

export const declined = (): never => fail(402, 'Your card was declined.');

export const noCard = (): never => fail(402, 'Please add a credit card to your account.');

/** Refuses the call without a working card, even if credit pays or the money is due later: platform pros demand it. */
export function requireCard(store: Store, account: number, property: number): void {
  const { card } = cardFor(store, account, property) ?? noCard();
  if (card?.declines_charges) declined();
}

export function checkCents(amount: number): void {
  if (!Number.isSafeInteger(amount) || amount <= 0) {
    fail(422, 'The amount must be a whole number of cents above 0.');
  }
}

/** The payment method with this id. If it is missing or not ready for use, the call fails. */
export function usableMethod(store: Store, account: number, id: number): Stored<PaymentMethod> {
  const method = store.get(paymentMethods, account, id);
  if (!method) fail(422, 'This payment method does not exist any more.');
  if (method.status !== 'succeeded') fail(422, 'This payment method cannot be used yet.');
  return method;
}

export const recordCharge = (
  store: Store,
  account: number,
  method: Stored<PaymentMethod>,
  charge: Pick<Charge, 'amount' | 'status'>,
): Stored<Charge> =>
  store.create(charges, account, {
    ...charge,
    date: now(),
    payment_method_id: method.id,
    last4: method.last4,
    token: `ch_${randomUUID()}`,
    refund_reason: null,
  });

/** Turns the money of a charge into credit. Call it once the money has arrived. */
export const creditCharge = (store: Store, account: number, charge: Stored<Charge>): Stored<Credit> =>
  store.create(credits, account, {
    amount: charge.amount,
    amount_left: charge.amount,
    from_type: 'charge',
    charge_id: charge.id,
    label: `charge (ending in ${charge.last4})`,
    added_by: 'customer',
    transferred_from: null,
    job_id: null,
    homekeeper_id: null,
    created_at: charge.date,
  });

interface Load {
  payment_method_id: number;
  /** In cents. */
  amount: number;
}

/**
 * Adds credit from a card at once, and pays debts with it. A bank's money is on its way until the charge is settled.
 */
export function loadCredit({ store }: BackEnd, account: number, load: Load): Stored<Charge> {
  const { payment_method_id, amount } = load;
  checkCents(amount);
  const method = usableMethod(store, account, payment_method_id);
  if (method.bank) return recordCharge(store, account, method, { amount, status: 'processing' });
  if (method.card?.declines_charges) declined();
  return store.transaction(() => {
    const charge = recordCharge(store, account, method, { amount, status: 'succeeded' });
    creditCharge(store, account, charge);
    settleDebts(store, account);
    return charge;
  });
}
