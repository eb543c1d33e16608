import type { AccountType } from './account-type';

/** The account's settings. A write sends only what changes. */
export interface ClientSettings {
  profile: {
    first_name: string;
    last_name: string;
    email: string;
    /** "+" and the digits, country code included. */
    phone: string | null;
    account_name: string | null;
    alt_email: string | null;
    account_type: AccountType;
  };
  /** Missing if the user may not see billing. */
  billing?: {
    charge: { type: 'before_cleaning' | 'after_cleaning' };
    hide_billing_history: 'true' | 'false';
  };
  /** Where bills go; the same address as `alt_email` of the profile. */
  invoices: { alt_email: string | null };
  white_label: { background: string | null; logo: string | null };
  feature_flag: { advanced_mode: boolean };
  /** Which pros the search asks first. */
  homekeeper_preferences: { gender: 'any' | 'male' | 'female' };
  /** The search for a pro reaches everybody on the list at the earlier of these two times. */
  reschedule: {
    /** Hours before the job starts. */
    max_time_cutoff: number;
    /** Percent of the time between the request and the job. */
    max_percent_cutoff: number;
  };
}

export type ClientSettingsChange = {
  [Group in keyof ClientSettings]?: Partial<ClientSettings[Group]>;
};
