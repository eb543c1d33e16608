/** What was charged to a payment method. */
export interface CustomerCharge {
  id: number;
  /** In cents. */
  amount: number;
  status: 'pending' | 'processing' | 'succeeded' | 'canceled' | 'failed';
  date: string;
  payment_method_id: number;
}
