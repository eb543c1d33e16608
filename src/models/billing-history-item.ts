import type { PaymentMethod } from './payment-method';

/** A charge, a credit or a job in the billing history. All amounts are cents. */
export interface BillingHistoryItem {
  /** Tells support which entry a question is about. */
  id: number;
  type: string;
  amount: number;
  date: string;
  created_at: string;
  /** "debt" while the amount is owed. */
  credit_type: string | null;
  /** "cleaning", "concierge" or others. */
  added_by: string | null;
  last4: string | null;
  payment_method?: { id: number } | null;
  refunded: boolean;
  /** The text that people see if there was a refund. */
  refund_type?: '(Refunded)' | '(Partially Refunded)';
  /** What a refund needs; missing when there is nothing to give back. */
  refundable?: Omit<RefundRequest, 'refund_reason'>;
  from_credit_type_name: string | null;
  transferred_from: { account_name: string } | null;
  source_cleaning_id: number | null;
  source_cleaning_date: string | null;
  /** What the money was used for. */
  details: {
    debit_type: string;
    amount_used: number;
    /** Null, like the next three fields, if the money was not used for a job. */
    booking_id: number | null;
    cleaning_id: number | null;
    cleaning_date: string | null;
    cleaning_state: string | null;
    address_id: number | null;
    /** Set if the money paid the fee for processing a payment. */
    debit_fee?: { fee_percentage: number } | null;
    debit_source_billable_type: string;
    /** The pro or the employee who got the money. Only a pro has an `owner_id`. */
    transferred_to: { team: { name: string; owner_id: number | null } } | null;
  }[];
}

/** An entry with its whole payment method. If that was deleted, only `last4` is left. */
export type CompleteHistoryItem = BillingHistoryItem & { payment_method?: PaymentMethod };

export interface RefundRequest {
  refund_reason: string;
  charge_token: string;
  currency: string;
  amount_to_refund: number;
  cleaning_id: number | string | null;
}
