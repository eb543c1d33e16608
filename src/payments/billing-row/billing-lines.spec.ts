import type { CustomerCharge } from '~/models/customer-charge';
import type { PaymentMethod } from '~/models/payment-method';
import { itemText, listText, type RowText } from './billing-lines';
import { type BillingRow, pendingCharges, totalPendingCharges, withoutSecret } from './billing-rows';

const card = { id: 1, type: 'card', is_primary: true, metadata: { last4: '4242' } } as PaymentMethod;
const bank = {
  id: 2,
  type: 'us_bank_account',
  metadata: {
    last4: '6789',
    bank_name: 'Elm Bank',
    account_type: 'checking',
    stripe: { client_secret: 'seti_1' },
  },
} as PaymentMethod;
const day = `${new Date().getFullYear()}-03-09`;
const job = { cleaning_id: 7, cleaning_date: day, cleaning_state: 'completed', booking_id: 8, address_id: 3 };
const charge = (use?: object, more = {}) => ({
  credit_type: 'charge',
  payment_method: card,
  details: use ? [{ debit_type: 'debit', amount_used: 1250, ...use }] : [],
  ...more,
});
const credit = (more: object, use?: object) =>
  charge(use, { credit_type: 'credit', payment_method: undefined, ...more });
const pending = (payment_method?: PaymentMethod) => ({ isPendingClientCharge: true, payment_method });

/** The caption and the lines, with links and their targets in brackets. */
const written = ({ caption, lines }: RowText) =>
  [
    caption,
    ...lines.map((line) =>
      line.map(({ text, link }) => (link ? `[${text}: ${Object.values(link).join(' ')}]` : text)).join(''),
    ),
  ]
    .join(' / ')
    .replaceAll('\u00a0', ' ');

it.each<[row: object, inList: string, onItsPage: string]>([
  [
    charge(job),
    'charge on card 4242 / $12.50 used from card ending in 4242 by a completed job on [Mar 9: job 7] at Loft',
    'charge on card 4242 / $12.50 used by a completed job on [Mar 9: job 7]',
  ],
  [
    charge({ ...job, cleaning_state: 'cancelled_once', address_id: null }, { payment_method: bank }),
    'credit from account 6789 / $12.50 used from bank account ending in 6789 by a last minute cancellation job on [Mar 9: job 7] [Waive Fee: waiver 8]',
    'charge on bank 6789 / $12.50 used by a last minute cancellation job on [Mar 9: job 7] [Waive Fee: waiver 8]',
  ],
  [
    charge(
      { ...job, cleaning_state: 'cancelled', booking_id: null },
      { payment_method: { ...card, metadata: {} }, last4: '1881' },
    ),
    'charge on card 1881 / $12.50 used from card ending in 1881 by a last minute cancellation job on [Mar 9: job 7] at Loft',
    'charge on card / $12.50 used by a last minute cancellation job on [Mar 9: job 7]',
  ],
  [
    charge({ address_id: 3, debit_fee: { fee_percentage: 3 } }, { added_by: 'concierge' }),
    'credit from card 4242 / $12.50 used from card ending in 4242 by a 3% payment processing fee',
    'charge on card 4242 / $12.50 used',
  ],
  [
    charge({ ...job, debit_source_billable_type: 'Infrastructure::Models::Plan::SubscriptionInvoice' }),
    'charge on card 4242 / $12.50 used from card ending in 4242 for [your subscription: subscription]',
    'charge on card 4242 / $12.50 used for [your subscription: subscription]',
  ],
  [charge(undefined, { payment_method: undefined }), 'charge', 'charge'],
  [
    charge({ debit_type: 'refund' }),
    'charge on card 4242 / $12.50 refunded. [Where is my refund?: refund-article]',
    'charge on card 4242 / $12.50 refunded. [Where is my refund?: refund-article]',
  ],
  [
    credit(
      { added_by: 'concierge', from_credit_type_name: 'Bundle' },
      { ...job, transferred_to: { team: { name: 'Rosa & Co', owner_id: 5 } } },
    ),
    'credit / Added by Bundle / $12.50 used from Bundle credit at Loft by [Rosa & Co: pro 5]',
    'credit / Added by Concierge / $12.50 used by [Rosa & Co: pro 5]',
  ],
  [
    credit({ added_by: 'cleaning', source_cleaning_id: 9, source_cleaning_date: day }),
    'credit / Added from job on [Mar 9: job 9]',
    'credit / Added from job on [Mar 9: job 9]',
  ],
  [
    { credit_type: 'debt', details: [{ ...job, debit_type: 'debit', amount_used: 1250 }] },
    'owed / for a completed job on [Mar 9: job 7] at Loft',
    'owed / for a completed job on [Mar 9: job 7]',
  ],
  [pending(card), 'charge / Card ending in 4242 (primary)', 'charge / Card ending in 4242 (primary)'],
  [
    pending(bank),
    'debit / Bank account ending in 6789 / Elm Bank | checking',
    'charge / Bank Account / Elm Bank | checking',
  ],
  [pending(), 'debit', 'charge'],
])('words row %#', (row, inList, onItsPage) => {
  expect(written(listText(row as BillingRow, (id) => (id === 3 ? 'Loft' : undefined)))).toBe(inList);
  expect(written(itemText(row as BillingRow))).toBe(onItsPage);
});

describe('charges', () => {
  const charges = ['pending', 'succeeded', 'processing', 'canceled', 'failed'].map(
    (status, index) => ({ status, amount: 10 ** index, payment_method_id: bank.id }) as CustomerCharge,
  );

  it('are listed until they have succeeded, and counted while they are on their way', () => {
    expect(pendingCharges(charges, []).map(({ status }) => status)).toEqual([
      'failed',
      'canceled',
      'processing',
      'pending',
    ]);
    expect(totalPendingCharges(charges)).toBe(101);
  });

  it("go to other pages without the bank account's secret", () => {
    const sent = JSON.stringify(pendingCharges(charges, [bank]).map(withoutSecret));
    expect(sent).toContain('Elm Bank');
    expect(sent).not.toContain('seti_1');
  });
});
