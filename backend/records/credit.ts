import { kind } from '../store.ts';
import type { PaymentMethod } from './payment-method.ts';

/** The reasons for credit, with their names in the billing history. */
export const creditReasons = {
  bad_cleaning: 'Bad Cleaning',
  bundle: 'Bundle',
  cancellation_waive: 'Cancellation Waive',
  direct: 'Direct',
  employer_credit: 'Employer',
  new_client_marketing: 'New Client Marketing',
  no_show: 'No Show',
  other: 'Other',
  wire: 'Wire',
};

export type CreditReason = keyof typeof creditReasons;

/** Money that came into the account, in cents: paid in or given. `money/ledger.ts` writes it. */
export interface Credit {
  amount: number;
  amount_left: number;
  /** "charge" if the customer has paid it in. */
  from_type: CreditReason | 'charge';
  charge_id: number | null;
  label: string;
  added_by: 'customer' | 'cleaning' | 'concierge';
  /** The employer who gave the credit. */
  transferred_from: { account_name: string } | null;
  /** The job for which the credit was given. */
  job_id: number | null;
  /** If set, the credit pays this pro only, and is not part of the account's balance. */
  homekeeper_id: number | null;
  /** The redeemed code. */
  code?: string;
  created_at: string;
}

export const credits = kind<Credit>('credit');

/** What money was spent on. */
export interface Use {
  purpose:
    | 'job'
    | 'cancellation_fee'
    | 'tip'
    | 'parking'
    | 'bill'
    | 'pro_payment'
    | 'processing_fee'
    | 'number'
    | 'employee_credit'
    | 'subscription';
  job_id?: number;
  /** By default the job's property. */
  address_id?: number;
  /** The pro who gets the money. */
  homekeeper_id?: number;
  invoice_id?: number;
  subscription_invoice_id?: number;
  /** The transfer to an employee. */
  transfer_id?: number;
}

/** Money taken from one credit, in cents: for a use, or as a refund to the card. */
export interface Debit extends Omit<Use, 'purpose'> {
  purpose: Use['purpose'] | 'refund';
  amount: number;
  /** Null while the money is owed. */
  credit_id: number | null;
  fee_percentage?: number;
  created_at: string;
}

export const debits = kind<Debit>('debit');

/** An attempt to take money from a card or bank account. If it succeeds, it becomes credit. */
export interface Charge {
  amount: number;
  status: 'pending' | 'processing' | 'succeeded' | 'canceled' | 'failed';
  payment_method_id: number;
  /** Only set once the payment method is deleted. */
  type?: PaymentMethod['type'];
  /** The digits stay when the payment method is deleted. */
  last4: string | null;
  /** Identifies the charge in a request for a refund. */
  token: string;
  /** The reason of the last refund. */
  refund_reason: string | null;
  /** The additional credit that came with a bundle. */
  bonus_credit_id?: number;
  date: string;
}

export const charges = kind<Charge>('charge');

/** A gift card. The first to redeem it gets the money. */
export interface GiftCard {
  code: string;
  amount: number;
  giver_name: string;
  gift_instructions: string;
  redeemed: boolean;
}

export const giftCards = kind<GiftCard>('gift-card', (card) => card.code.toUpperCase());
