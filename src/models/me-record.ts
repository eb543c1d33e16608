import type { AccountType } from './account-type';
import type { UserRole } from './user-role';

/** The signed-in account and the user who signed in. */
export interface MeRecord {
  /** The customer id. */
  id: number;
  customer_account: CustomerAccount;
  current_user: CurrentUser;
  /** Set while the account is suspended. */
  suspended_at: string | null;
}

export interface CustomerAccount {
  /** The customer id. */
  id: number;
  account_type: AccountType;
  /** The company's or the account's own name. */
  account_name: string | null;
  /** The account holder's name. */
  name: string;
  email: string;
  referral_code: string;
  advanced_mode: boolean;
  /** Whether getting started shows its advanced steps. */
  advanced_onboarding: boolean;
  /** True until the first job is booked. */
  first_booking: boolean;
  created_at: string;
  white_label_data: { background: string | null; logo: string | null } | null;
  /** Other systems send events for the account's workflows to these addresses. */
  workflow_webhook_url?: string;
  workflow_inbound_email_suffix?: string;
}

export interface CurrentUser {
  id: number;
  name: string;
  email: string;
  role: UserRole;
}
