/** A saved card or bank account. */
export interface PaymentMethod {
  id: number;
  type: 'card' | 'us_bank_account';
  /** "succeeded" when it can be charged, "action_required" while something is left to do. */
  status: string;
  action_required?: 'collect_bank_info' | 'collect_microdeposit_info' | 'requires_confirmation' | null;
  is_primary: boolean;
  /** Whether the method belongs to the signed-in user alone. */
  is_own?: boolean;
  metadata: {
    last4?: string | null;
    /** The same digits. */
    last?: string | null;
    brand?: string | null;
    bank_name?: string | null;
    account_type?: string | null;
    /** The secret opens the provider's dialog for a bank account. Never store it, pass it to a page or send it on. */
    stripe?: { client_secret: string };
  };
  /** The groups that pay with this method. */
  account_teams?: { id: number; address_ids: number[] }[];
}
