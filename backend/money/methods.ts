import { randomBytes } from 'node:crypto';
import { fail } from '../http.ts';
import { sendMail } from '../outside/mails.ts';
import { ownerOf } from '../records/account.ts';
import { charges } from '../records/credit.ts';
import {
  billCards,
  cardFor,
  cardsOf,
  paymentMethods,
  type PaymentMethod,
} from '../records/payment-method.ts';
import { kind, type Store, type Stored } from '../store.ts';
import { declined } from './charging.ts';

type Method = Stored<PaymentMethod>;

const usedTokens = kind<{ token: string }>('used-card-token', ({ token }) => token);

/** The token that the application's card field makes of a card: brand, last four digits, outcome and a random part. */
const cardToken = /^tok_([a-z-]+)_(\d{4})_(works|declined|fails)_[\w-]+$/;

const change = (store: Store, account: number, method: Method, fields: Partial<PaymentMethod>): Method =>
  store.update(paymentMethods, account, method.id, fields) ?? method;

function cardOf(store: Store, account: number, token: string): PaymentMethod {
  const [, brand, last4, outcome] = cardToken.exec(token) ?? [];
  if (!brand || !last4) fail(422, 'This card token is not valid.');
  if (store.find(usedTokens, token)) fail(422, 'This card token has already been used.');
  if (outcome === 'declined') declined();
  store.create(usedTokens, account, { token });
  return {
    type: 'card',
    status: 'succeeded',
    action_required: null,
    is_primary: false,
    last4,
    group_ids: [],
    card: { brand, declines_charges: outcome === 'fails' },
  };
}

/** Makes the card primary if the account needs a primary card, unless `canBePrimary` is false. */
export const saveCard = (store: Store, account: number, token: string, canBePrimary = true): Method =>
  store.transaction(() => {
    const card = store.create(paymentMethods, account, cardOf(store, account, token));
    return canBePrimary && needsPrimary(store, account) ? makePrimary(store, account, card) : card;
  });

/** Whether the account has no primary card, or charges to that card are declined. */
const needsPrimary = (store: Store, account: number): boolean =>
  cardFor(store, account)?.card?.declines_charges !== false;

export const saveCardForBill = (store: Store, account: number, token: string, invoice_id: number): Method =>
  store.transaction(() => store.create(billCards, account, { ...cardOf(store, account, token), invoice_id }));

/** Makes a group manager's own card the account's, because somebody has chosen it to pay for others. */
const share = (store: Store, account: number, { id }: Method): void =>
  store.unset(paymentMethods, account, id, 'user_id');

export function makePrimary(store: Store, account: number, card: Method): Method {
  if (!card.card) fail(422, 'Only a card can be the primary payment method.');
  return store.transaction(() => {
    share(store, account, card);
    for (const other of cardsOf(store, account)) change(store, account, other, { is_primary: false });
    return change(store, account, card, { is_primary: true });
  });
}

/**
 * If the primary card is removed, the oldest other card replaces it. Charges keep their type, so that credit from a
 * bank still counts as such.
 */
export function removeMethod(store: Store, account: number, method: Method): void {
  store.transaction(() => {
    for (const { id, payment_method_id } of store.list(charges, account))
      if (payment_method_id === method.id) store.update(charges, account, id, { type: method.type });
    store.remove(paymentMethods, account, method.id);
    const [oldest] = cardsOf(store, account);
    if (method.is_primary && oldest) makePrimary(store, account, oldest);
  });
}

/** Gives a group this card in place of its earlier one, or none. */
export function setGroupCard(store: Store, account: number, group: number, card: Method | null): void {
  if (card && !card.card) fail(422, 'Please choose a card.');
  store.transaction(() => {
    if (card) share(store, account, card);
    for (const each of cardsOf(store, account)) {
      const others = each.group_ids.filter((id) => id !== group);
      change(store, account, each, { group_ids: each.id === card?.id ? [...others, group] : others });
    }
  });
}

export const addBankAccount = (store: Store, account: number): Method =>
  store.create(paymentMethods, account, {
    type: 'us_bank_account',
    status: 'action_required',
    action_required: 'collect_bank_info',
    is_primary: false,
    last4: null,
    group_ids: [],
    bank: {
      client_secret: `seti_${randomBytes(16).toString('hex')}`,
      bank_name: null,
      account_type: null,
      needs_microdeposits: false,
      wrong_tries: 0,
    },
  });

/** The data of a bank account that waits for this step. For any other payment method, the call fails. */
function bankAt(method: Method, step: PaymentMethod['action_required']) {
  return (method.action_required === step && method.bank) || fail(422, 'This action is not allowed!');
}

interface BankDetails {
  bank_name: string;
  account_type: string;
  last4: string;
  needs_microdeposits: boolean;
}

export const testBank = { bank_name: 'Test Bank', account_type: 'checking', last4: '6789' };

/** Adds to a bank account what the payment provider's dialog has found out. */
export function linkBankAccount(store: Store, account: number, method: Method, details: BankDetails): Method {
  const { last4, ...learned } = details;
  const bank = { ...bankAt(method, 'collect_bank_info'), ...learned };
  return change(store, account, method, { bank, last4, action_required: 'requires_confirmation' });
}

const deposits = { amounts: [32, 45], code: 'SM11AA' };
const usable = { status: 'succeeded', action_required: null } as const;

export function confirmBankAccount(store: Store, account: number, method: Method): Method {
  if (!bankAt(method, 'requires_confirmation').needs_microdeposits)
    return change(store, account, method, usable);
  const amounts = deposits.amounts.map((cents) => `$0.${cents}`).join(' and ');
  const text = `We sent ${amounts} to your account ending in ${method.last4}, with the code ${deposits.code}.`;
  sendMail(store, ownerOf(store, account).email, 'Validate your bank account', text);
  return change(store, account, method, { action_required: 'collect_microdeposit_info' });
}

/**
 * The third wrong try makes the bank account unusable for good. Don't call this in a transaction: a wrong try counts
 * although the request is refused.
 */
export function verifyDeposits(
  store: Store,
  account: number,
  method: Method,
  answer: { code: string } | { amounts: number[] },
): Method {
  const bank = bankAt(method, 'collect_microdeposit_info');
  const isRight =
    'code' in answer
      ? answer.code === deposits.code
      : answer.amounts.toSorted((a, b) => a - b).join() === deposits.amounts.join();
  if (isRight) return change(store, account, method, usable);
  const wrong_tries = bank.wrong_tries + 1;
  if (wrong_tries >= 3)
    return change(store, account, method, { status: 'inactivated', action_required: null });
  change(store, account, method, { bank: { ...bank, wrong_tries } });
  return fail(422, 'This does not match the deposits that we sent.');
}
