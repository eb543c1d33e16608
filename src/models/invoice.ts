/** A bill of a pro. Money is in cents. */
export interface Invoice {
  id: number;
  /** Identifies the bill in calls without a sign-in. */
  uuid: string;
  state: string;
  note?: string | null;
  team_id: number;
  /** The property of the billed jobs. */
  address_id: number;
  full_paid: boolean;
  amount: number;
  /** What is left to pay after the credit that the customer has with the pro. */
  amount_due: number;
  /** The platform's credit that was set against the bill. */
  vesk_credit_amount?: number | null;
  /** ISO date-time. */
  created_at: string;
  /** The pro who sent the bill; null once they are gone. */
  homekeeper_data: {
    id: number;
    name: string;
    first_name: string;
    email: string | null;
    phone: string | null;
  } | null;
  team?: { owner?: { name?: string | null; email?: string | null; phone?: string | null } | null } | null;
  customer?: { name?: string | null } | null;
  /** Lists of bills show the first item's job. */
  items: InvoiceItem[];
  /** The credits that may pay the bill, in the order of use. Only sent if the account reads a single bill. */
  credits_to_use?: InvoiceCredit[] | null;
}

/** A billed job. */
export interface InvoiceItem {
  id?: number;
  item_type?: string;
  /** The job's id. */
  item_id: number;
  /** If missing, the item costs the bill's whole amount. */
  amount?: number | null;
  /** Null if the item bills something else than a job. */
  service_details: {
    name: string;
    /** The category of the service: "Regular Cleaning". */
    type?: string;
    duration_in_minutes?: number;
    /** "HH:mm". */
    start_time?: string;
    /** ISO date-time. */
    date: string;
    address?: {
      id: number;
      address_name: string | null;
      /** The street line. */
      address: string;
      unit: string | null;
      zip: string;
      city?: string;
      state?: string;
    } | null;
  } | null;
}

export interface InvoiceCredit {
  title: string;
  /** Names the credit in a payment. */
  from_type: string;
  available_amount: number;
  processing_fee_percentage: number;
}

export type NoteContent = { type: 'text'; text: string } | { type: 'photo'; media_url: string };

/** A new note on a bill. An internal note is not for the pro. */
export type NewInvoiceNote = NoteContent & { invoice_id: number; is_internal: boolean };

export type InvoiceNote = NewInvoiceNote & { id: number; created_by: string; sent_at: string };

/** A way in which a pro takes money. The option named "Card" lets the customer pay by card here. */
export interface InvoicePaymentOption {
  team_payment_option_type: { id: number; name: string; state: string };
  is_preferred: boolean;
  /** The pro's user name at the payment service. */
  third_party_account_name?: string | null;
  notes?: string | null;
}

export interface InvoicePayPayload {
  invoice_id: number;
  credits_to_use: { from_type: string; amount_to_use: number }[];
  /** Missing if the credit covers the whole bill. */
  payment_method?: { type: 'default_payment_method' } | { type: 'payment_method'; id: number };
}

export interface DirectPaymentPayload {
  invoice_uuid: string;
  payment_type_id: number;
  amount: number;
  invoice_id: number;
}

/** What a card or a credit pays. The fee is positive in a preview, and negative among the payments of a job. */
export interface PaymentPart {
  /** A kind of credit, or "card". */
  from_type?: string;
  from_type_name?: string | null;
  amount: number;
  fee?: { amount: number; percentage?: number } | null;
}

/** What a payment would charge, with a bill or without one. */
export interface InvoicePaymentPreview {
  items: { preview: { cleaning_detail: { payments: PaymentPart[] } } }[];
  total_fee_amount: number;
}
