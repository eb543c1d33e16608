import type { PaymentMethod } from './payment-method';

/** A charge, a credit or a job in the billing history. All amounts are cents. */
export interface BillingHistoryItem {
  type: string;
  amount: number;
  date: string;
  created_at: string;
  credit_type: string | null;
  /** "cleaning", "concierge" or others. */
  added_by: string | null;
  last4: string | null;
  payment_method?: PaymentMethod | null;
  refunded: boolean;
  /** The same for people, where there was a refund. */
  refund_type?: '(Refunded)' | '(Partially Refunded)';
  /** What a refund needs; missing when there is nothing to give back. */
  refundable?: Omit<RefundRequest, 'refund_reason'>;
  from_credit_type_name: string | null;
  transferred_from: { account_name: string } | null;
  source_cleaning_id: number | null;
  source_cleaning_date: string | null;
  /** What the money went into. */
  details: {
    debit_type: string;
    amount_used: number;
    booking_id: number;
    cleaning_id: number;
    address_id: number;
    cleaning_state: string;
    debit_source_billable_type: string;
    transferred_to: { team: { name: string; owner_id: number } } | null;
  }[];
}

export interface RefundRequest {
  refund_reason: string;
  charge_token: string;
  currency: string;
  amount_to_refund: number;
  cleaning_id: number | string | null;
}
