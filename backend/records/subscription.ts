import { kind, type Store, type Stored } from '../store.ts';

/** A plan that accounts can choose. Amounts are cents. */
export interface PlanType {
  key: string;
  description: string;
  renewal_frequency: 'monthly' | 'yearly';
  /** The price of a period, whatever the number of properties. */
  amount: number;
  debit_strategies: {
    debit_by_address?: { amount_by_address: number; number_of_free_addresses: number };
    debit_fee_by_private_job?: {
      fee_percent_by_job: number;
      min_fee_amount_by_job: number;
      max_fee_amount_by_job: number;
    };
  };
}

const flex: PlanType = {
  key: 'flex',
  description: 'Flex',
  renewal_frequency: 'monthly',
  amount: 0,
  debit_strategies: {
    debit_fee_by_private_job: {
      fee_percent_by_job: 3,
      min_fee_amount_by_job: 300,
      max_fee_amount_by_job: 4900,
    },
  },
};

const byProperty = (amount_by_address: number) => ({
  amount: 0,
  debit_strategies: { debit_by_address: { amount_by_address, number_of_free_addresses: 0 } },
});

export const planTypes: PlanType[] = [
  flex,
  {
    key: 'standard_monthly',
    description: 'Standard Monthly',
    renewal_frequency: 'monthly',
    ...byProperty(1000),
  },
  // Twelve months, less 22 %.
  {
    key: 'standard_yearly',
    description: 'Standard Yearly',
    renewal_frequency: 'yearly',
    ...byProperty(9360),
  },
  {
    key: 'vesk_plus_yearly_subscription_not_trial',
    description: 'VESK+',
    renewal_frequency: 'yearly',
    amount: 3600,
    debit_strategies: {},
  },
];

export const findPlanType = (key: string): PlanType | undefined => planTypes.find((type) => type.key === key);

/** A plan that an account has now, has chosen for the next cycle, or had once. */
export interface Subscription {
  plan: PlanType;
  state: 'current' | 'next' | 'ended';
  /** When the paid period ends. Null for a plan without a price for the period. */
  next_charge_on: string | null;
}

export const subscriptions = kind<Subscription>('subscription');

export const freeSubscription: Subscription = { plan: flex, state: 'current', next_charge_on: null };

export function subscriptionOf(store: Store, account: number): Stored<Subscription> {
  const current = store.list(subscriptions, account).find(({ state }) => state === 'current');
  if (!current) throw new Error(`Account ${account} has no subscription.`);
  return current;
}

/** Whether a period costs nothing. */
export const isFree = ({ key }: PlanType): boolean => key === flex.key;

/** Whether the account gets subscribers' prices. */
export const isSubscriber = (store: Store, account: number): boolean =>
  !isFree(subscriptionOf(store, account).plan);

/** The price of one period of a subscription. The ledger shows how much of it is paid. */
export interface SubscriptionInvoice {
  subscription_id: number;
  start_date: string;
  end_date: string;
  total_amount: number;
}

export const subscriptionInvoices = kind<SubscriptionInvoice>('subscription-invoice');
