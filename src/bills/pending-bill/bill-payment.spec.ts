import { signal } from '@angular/core';
import type { Invoice, InvoicePaymentOption } from '~/models/invoice';
import type { PaymentMethod } from '~/models/payment-method';
import { BillPayment, type PaymentTerms } from './bill-payment';

const option = (id: number, name: string, is_preferred = false, state = 'active'): InvoicePaymentOption => ({
  team_payment_option_type: { id, name, state },
  is_preferred,
});
const card = (id: number, more: Partial<PaymentMethod>) =>
  ({ id, metadata: { last4: `000${id}` }, ...more }) as PaymentMethod;
const groupCard = card(2, { account_teams: [{ id: 1, address_ids: [7] }] });

/** A bill of $100, and credits of the same title. */
function termsOf(available: number[], more: Partial<PaymentTerms> = {}): PaymentTerms {
  const credits_to_use = available.map((available_amount, at) => ({
    title: 'Gift',
    from_type: 'ab'[at],
    available_amount,
  }));
  const items = [{ service_details: { address: { id: 7 } } }];
  const bill = { id: 1, amount: 12_000, amount_due: 10_000, items, credits_to_use } as Invoice;
  return { bill, options: [option(1, 'Card')], cards: [card(1, { is_primary: true })], ...more };
}

const sent = ({ body }: BillPayment) =>
  [
    ...body().credits_to_use.map((credit) => credit.from_type + credit.amount_to_use),
    ...Object.values(body().payment_method ?? {}),
  ].join(' ');

it.each<[string, number[], (payment: BillPayment) => void, string]>([
  ['credits in their order', [3000, 20_000], () => undefined, 'a3000 b7000'],
  ['the card for the rest', [3000], () => undefined, 'a3000 default_payment_method'],
  [
    'no credit from an empty field',
    [3000, 20_000],
    (payment) => payment.setAmount(0, null),
    'b7000 default_payment_method',
  ],
  [
    'no credit with other options',
    [3000],
    (payment) => payment.choose('alreadyPaid'),
    'default_payment_method',
  ],
  [
    'the credits anew with the card on file',
    [3000],
    (payment) => (['alreadyPaid', 'currentCard'] as const).forEach((way) => payment.choose(way)),
    'a3000 default_payment_method',
  ],
  [
    'no credit that was unticked, though the chosen card is pressed again',
    [3000],
    (payment) => {
      payment.setAmount(0, undefined);
      payment.choose('currentCard');
    },
    'default_payment_method',
  ],
  [
    'a credit and the card when the credit is ticked after other options',
    [3000],
    (payment) => {
      payment.choose('alreadyPaid');
      payment.setAmount(0, 2000);
      expect(payment.howToPay()).toBe('currentCard');
    },
    'a2000 default_payment_method',
  ],
])('sends %s', (_, available, act, body) => {
  const payment = new BillPayment(() => termsOf(available));
  act(payment);
  expect(sent(payment)).toBe(body);
});

it.each([
  [0, 3001, 'notEnough'],
  [1, 7001, 'tooMuch'],
  [1, 20_001, 'notEnough'],
  [1, 7000, null],
])('credit %i at %i cents warns of %s', (position, cents, warning) => {
  const payment = new BillPayment(() => termsOf([3000, 20_000]));
  payment.setAmount(position, cents);
  expect([payment.warning(), payment.asksHowToPay()]).toEqual([warning, false]);
});

it.each<[Partial<PaymentTerms>, string[], string | null]>([
  [
    { cards: [card(1, { is_primary: true }), groupCard], options: [option(1, 'Card', true)] },
    ['Use my primary credit card on file (ends in 0002) (preferred)', 'Use new card', 'Other options'],
    'currentCard',
  ],
  [
    { cards: [], options: [option(1, 'Card', true)] },
    ['Use new card (preferred)', 'Other options'],
    'newCard',
  ],
  [{ options: [option(1, 'Card', false, 'inactive'), option(2, 'Cash')] }, ['Other options'], null],
])('offers the ways that the pro and the cards allow, case %#', (more, choices, first) => {
  const payment = new BillPayment(() => termsOf([], more));
  expect([payment.choices().map(({ viewValue }) => viewValue), payment.howToPay()]).toEqual([choices, first]);
});

it('shows no charge to a card for a pro who takes none', () => {
  const payment = new BillPayment(() => termsOf([3000], { options: [option(2, 'Cash')] }));
  expect(payment.notice()).toBe('Please select a payment method.');
  payment.choose('alreadyPaid');
  expect(payment.notice()).toBe('There will be no payment for your selected option.');
});

it.each([
  [[], 'default_payment_method'],
  [[groupCard], 'payment_method 3'],
])('pays with the card that was just saved, beside the cards %j', (others, body) => {
  const terms = signal(termsOf([], { cards: others }));
  const payment = new BillPayment(terms);
  payment.useSavedCard(3);
  terms.set(termsOf([], { cards: [...others, card(3, { is_primary: true })] }));
  expect([sent(payment), payment.notice()]).toEqual([body, null]);
});
