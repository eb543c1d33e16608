import type { BillingBalance } from '~/models/billing-balance';
import type { PaymentMethod } from '~/models/payment-method';
import { cardToCharge, fundingOf, getUsableCredit } from './send-payment-rules';

it.each([
  [3000, 5000, 3000, undefined],
  [8000, 5000, 5000, { type: 'payment_method', id: 2 }],
  [8000, 0, undefined, { type: 'payment_method', id: 2 }],
])('%i cents with %i of credit take %s of it', (amount, credit, used, card) => {
  const { credits_to_use, payment_method } = fundingOf(amount, credit, 2);
  expect([credits_to_use?.[0]?.amount_to_use, payment_method]).toEqual([used, card]);
});

it('counts only credit that another account gave', () => {
  const given = { transferred_from: { account_name: 'Tidewater Labs' } };
  const balance_details = [
    { amount_left: 900, transferred_from: null },
    { ...given, amount_left: 500 },
    { ...given, amount_left: -100 },
  ];
  expect(getUsableCredit({ balance_details } as BillingBalance)).toBe(500);
});

it('charges the primary card that was chosen, also at a property whose group has another', () => {
  const cards = [
    { id: 1, is_primary: true },
    { id: 2, account_teams: [{ id: 1, address_ids: [7] }] },
  ] as PaymentMethod[];
  expect([7, 8].map((property) => cardToCharge('currentCard', cards, property))).toEqual([1, 'currentCard']);
});
