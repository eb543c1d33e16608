import type { AccountType } from './account-type';

/** The person behind a customer id. */
export interface Customer {
  id: number;
  email: string;
  first_name: string;
  last_name: string;
  account_type: AccountType;
  /** Whether the developer features are on. */
  developer: boolean;
}

/** What a sign-up sends. */
export interface NewCustomer {
  email: string;
  first_name: string;
  last_name: string;
  password: string;
  /** "pro" is for somebody who offers services, and belongs in another application of the platform. */
  account_type: AccountType | 'pro';
  account_name?: string;
}
