/** The account's credit. All amounts are cents. */
export interface BillingBalance {
  /** Negative when money is owed. */
  balance: number;
  credit_balance: number;
  total_refundable: number;
  balance_details: {
    amount: number;
    amount_left: number;
    /** A key of `CREDIT_TYPES`, "charge" or "credit". */
    credit_type: string | null;
    /** The text for people, amounts included. */
    label: string;
    /** The account that gave the credit. */
    transferred_from: { account_name: string } | null;
    /** The card or bank account from which the credit was loaded. */
    payment_method: { metadata: { last: string | null } } | null;
  }[];
}
