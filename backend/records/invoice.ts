import { kind, type Store } from '../store.ts';

/** A pro's bill for jobs at one property. The code in `bills/` writes and pays it. */
export interface Invoice {
  account_id: number;
  address_id: number;
  /** The billed jobs. Payments are booked on the first one. */
  items: [InvoiceItem, ...InvoiceItem[]];
  /** Opens the bill without a sign-in. */
  uuid: string;
  /** "settled_before" if the work was already paid in full. Nobody needs to see such a bill. */
  state: 'active' | 'settled_before';
  /** In cents, like all amounts here. */
  amount: number;
  amount_due: number;
  full_paid: boolean;
  /** How the pro got the money, if the ledger doesn't have the payment. */
  payment_type_id: number | null;
  created_at: string;
  team_id: number;
  homekeeper_data: {
    id: number;
    name: string;
    first_name: string;
    email: string | null;
    phone: string | null;
  };
}

/** A billed job, as it was when the bill was written. */
export interface InvoiceItem {
  job_id: number;
  amount: number;
  /** What the customer had already sent the pro for the job, in cents. `amount` is the rest. */
  sent_before?: number;
  name: string;
  /** The job's start, with the property's offset. */
  date: string;
}

export const invoices = kind<Invoice>('invoice', (invoice) => invoice.uuid);

export type InvoiceNote = {
  address_id: number;
  invoice_id: number;
  /** Whether the pro can't see the note. */
  is_internal: boolean;
  created_by: string;
  sent_at: string;
} & ({ type: 'text'; text: string } | { type: 'photo'; media_url: string });

export const invoiceNotes = kind<InvoiceNote>('invoice-note');

export const paymentTypes = { Card: 1, Cash: 2, Check: 3, Venmo: 4 };

/** A way in which a pro accepts money. */
export interface PaymentOption {
  name: keyof typeof paymentTypes;
  is_preferred?: boolean;
  third_party_account_name?: string;
  notes?: string;
}

export const paymentOptions = kind<{ team_id: number; options: PaymentOption[] }>(
  'payment-options',
  ({ team_id }) => String(team_id),
);

const usualOptions: PaymentOption[] = [{ name: 'Card' }, { name: 'Cash' }, { name: 'Check' }];

export const optionsOf = (store: Store, team: number): PaymentOption[] =>
  store.find(paymentOptions, String(team))?.options ?? usualOptions;
