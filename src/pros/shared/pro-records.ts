import type { BillingBalance } from '~/models/billing-balance';
import type { ServiceCategory } from '~/models/service-category';

export interface ProContact {
  name: string;
  email: string;
  /** A "+" and digits. */
  phone: string | null;
}

export interface NewPro extends Omit<ProContact, 'phone'> {
  /** Left out if the pro has no phone. */
  phone?: string;
  add_to_address_homekeeper_list: ({ address_ids: number[] } | { address_id: number }) & {
    service_type_ids: number[];
  };
}

/** Some pros on the lists of one service category. */
export interface ProsOfCategory {
  service_type_id: number;
  homekeeper_ids: number[];
}

export interface FindNewProsSetting {
  address_ids: number[];
  enabled: boolean;
  service_type_id: number;
}

/** The `key` says who is asked when a job needs a pro, for example "substitutes_on". */
export interface WaterfallSettings {
  key: string;
}

/** A place in the index of all the account's priority lists. */
export interface ListedPriority {
  id: number;
  address_id: number;
  service_type?: Pick<ServiceCategory, 'id' | 'name' | 'icon_url'> | null;
  priority: number | null;
  /** `first_name` is missing for the Find New Pro slot. */
  object?: { first_name?: string } | null;
  ignore_homekeeper_availability: boolean;
}

/**
 * "max_scheduled_jobs_per_day" is a number (-1: no limit), "payment.autopay" true or false, "payment.autopay_limit" a
 * number of cents. Values may come back as text.
 */
export interface TeamSetting {
  team_id: number;
  key: 'max_scheduled_jobs_per_day' | 'payment.autopay' | 'payment.autopay_limit';
  value: string | number | boolean;
}

/** A service that a private pro offers at a property. Money is in cents. */
export interface ProServiceSetting {
  id: number;
  /** Begins with the id of the pro's team and a full stop. */
  key: string;
  address_id: number;
  /** The pro's name for the service. */
  name: string;
  prices: { base_price: number | null };
  auto_pay_limit: number | null;
}

export interface ProSettingsFilters {
  homekeeper_ids?: readonly number[] | null;
  service_category_ids?: readonly number[] | null;
  address_ids?: readonly number[] | null;
}

export type ProSettingsUpdate = { ids: readonly number[] } & (
  { name: string } | { price: number } | { auto_pay_limit: number }
);

/** The account's credit with a pro. */
export type ProCreditBalance = Pick<BillingBalance, 'credit_balance' | 'balance_details'>;

/** A payment for a job that a private pro has done. Money is in cents. */
export interface SendPaymentPayload {
  homekeeper_id: number;
  amount: number;
  address_id: number;
  job: { date: string; start_time: string; service_type_key: string };
  credits_to_use?: { from_type: 'any'; amount_to_use: number }[];
  /** Left out if the credit covers all. */
  payment_method?: { type: 'default_payment_method' } | { type: 'payment_method'; id: number };
}
