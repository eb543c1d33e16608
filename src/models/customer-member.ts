import type { TeamAddress } from './account-team';
import type { UserRole } from './user-role';

/** Somebody who signs in to the account. Of those outside their groups, a group manager is told the names only. */
export interface CustomerMember {
  id: number;
  first_name: string;
  last_name: string;
  email?: string;
  /** In international form. */
  phone?: string | null;
  role?: UserRole;
  /** One entry for each of the user's groups. */
  team_addresses_permissions?: { addresses: TeamAddress[] }[];
}
