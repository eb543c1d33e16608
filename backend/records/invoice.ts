import { kind, type Store } from '../store.ts';

/** A pro's bill for jobs at one property. `bills/` holds what makes and pays one. */
export interface Invoice {
  account_id: number;
  address_id: number;
  /** The first one's job stands for the bill's: payments are booked on it. */
  items: [InvoiceItem, ...InvoiceItem[]];
  /** Opens the bill without signing in. */
  uuid: string;
  /** Nobody needs to see one for work that was paid in full before. */
  state: 'active' | 'settled_before';
  /** In cents, like every amount. */
  amount: number;
  amount_due: number;
  full_paid: boolean;
  /** The way in which the pro got the money, when it did not go through the ledger. */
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

/** A billed job, as it stood when the bill was written. */
export interface InvoiceItem {
  job_id: number;
  amount: number;
  /** What the pro had been sent for the job before, in cents, and so does not bill. */
  sent_before?: number;
  name: string;
  /** Its start, with the offset of the property. */
  date: string;
}

export const invoices = kind<Invoice>('invoice', (invoice) => invoice.uuid);

export interface InvoiceNote {
  address_id: number;
  invoice_id: number;
  type: 'text' | 'photo';
  /** Not for the pro's eyes. */
  is_internal: boolean;
  text: string | null;
  media_url: string | null;
  created_by: string;
  sent_at: string;
}

export const invoiceNotes = kind<InvoiceNote>('invoice-note');

export const paymentTypes = { Card: 1, Cash: 2, Check: 3, Venmo: 4 };

/** A way in which a pro takes money. */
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
