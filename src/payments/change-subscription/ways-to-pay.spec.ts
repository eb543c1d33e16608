import type { PaymentMethod } from '~/models/payment-method';
import { buildHowToPayItems } from './ways-to-pay';

const card = (id: number, last4: string | null, is_primary = false) =>
  ({ id, type: 'card', is_primary, metadata: { last4 } }) as PaymentMethod;

it('offers the card whose digits it shows: the primary one first, no bank account, none without digits', () => {
  const bank = { ...card(5, '6789'), type: 'us_bank_account' as const };
  const items = buildHowToPayItems([
    card(1, '1111'),
    card(2, null, true),
    card(3, '3333', true),
    card(4, '4444', true),
    bank,
  ]);
  expect(items.map(({ viewValue, cardId }) => [viewValue, cardId])).toEqual([
    ['Primary credit card on file (ends in 3333)', 3],
    ['Card ending in 1111', 1],
    ['Add New Card', undefined],
  ]);
});
