export type AccountType = 'regular' | 'rental' | 'company' | 'realtor' | 'employer';
export type UserRole = 'owner' | 'admin' | 'member';

/** The signed-in account and the user who signed in. */
export interface MeRecord {
  customer_account: { id: number; email: string; account_type: AccountType; name: string };
  current_user: { id: number; role: UserRole; email: string; name: string };
}
