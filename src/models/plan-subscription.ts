/** What the account pays the platform for its plan. */
export interface PlanSubscription {
  id: number;
  plan: Omit<SubscriptionPlanType, 'amount'>;
  /** Whether the plan was chosen for the next billing cycle. */
  is_activated_in_next_cycle: boolean;
  next_charge_on: string | null;
  customer_address_count?: number;
}

/** A plan that an account can choose. */
export interface SubscriptionPlanType {
  key: string;
  /** In cents. */
  amount: number;
  description: string;
  renewal_frequency: string;
  debit_strategies: {
    debit_by_address?: {
      number_of_free_addresses: number;
      /** In cents, for each further property. */
      amount_by_address: number;
    };
    debit_fee_by_private_job?: {
      fee_percent_by_job: number;
      /** In cents, like the maximum. */
      min_fee_amount_by_job: number;
      max_fee_amount_by_job: number;
    };
  };
}

export interface SubscriptionInvoice {
  subscription: { id: number; plan: { description: string } };
  start_date: string;
  end_date: string;
  /** In cents. */
  paid_amount: number;
  total_amount: number;
}
