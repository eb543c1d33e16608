import { kind } from '../store.ts';
import type { PaymentMethod } from './payment-method.ts';

/** Why credit was given, and what the billing history calls that. */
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

/** Money that came into the account, in cents: paid in by a charge, or given. `money/ledger.ts` writes it. */
export interface Credit {
  amount: number;
  amount_left: number;
  /** "charge" when the customer paid it in. */
  from_type: CreditReason | 'charge';
  charge_id: number | null;
  label: string;
  added_by: 'customer' | 'cleaning' | 'concierge';
  /** The employer that gave it. */
  transferred_from: { account_name: string } | null;
  /** The job that it was given for. */
  job_id: number | null;
  /** Credit with one pro pays that pro only, and is no part of the account's balance. */
  homekeeper_id: number | null;
  /** The code it came from. */
  code?: string;
  created_at: string;
}

export const credits = kind<Credit>('credit');

/** What money is spent on. */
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
  /** The job's, unless said. */
  address_id?: number;
  /** The pro who gets the money. */
  homekeeper_id?: number;
  invoice_id?: number;
  subscription_invoice_id?: number;
  /** The sending to an employee. */
  transfer_id?: number;
}

/** Money taken out of one credit, in cents: for a use, or back to the card. */
export interface Debit extends Omit<Use, 'purpose'> {
  purpose: Use['purpose'] | 'refund';
  amount: number;
  /** Null while it is owed. */
  credit_id: number | null;
  fee_percentage?: number;
  created_at: string;
}

export const debits = kind<Debit>('debit');

/** An attempt to take money from a card or bank account. One that succeeded has become a credit. */
export interface Charge {
  amount: number;
  status: 'pending' | 'processing' | 'succeeded' | 'canceled' | 'failed';
  payment_method_id: number;
  /** Noted when the method is deleted. */
  type?: PaymentMethod['type'];
  /** Stays when the method is deleted. */
  last4: string | null;
  /** Names the charge in a request for a refund. */
  token: string;
  /** Why the customer last had a refund of it. */
  refund_reason: string | null;
  /** The credit that was given on top of a bundle. */
  bonus_credit_id?: number;
  date: string;
}

export const charges = kind<Charge>('charge');

/** A gift card. Whoever redeems it first has its money. */
export interface GiftCard {
  code: string;
  amount: number;
  giver_name: string;
  gift_instructions: string;
  redeemed: boolean;
}

export const giftCards = kind<GiftCard>('gift-card', (card) => card.code.toUpperCase());
