import type { TeamAddress } from './account-team';
import type { UserRole } from './user-role';

/** A user of the account. Group managers get only the names of users outside their groups. */
export interface CustomerMember {
  id: number;
  first_name: string;
  last_name: string;
  email?: string;
  /** In international form. */
  phone?: string | null;
  role?: UserRole;
  /** An entry for each of the user's groups. */
  team_addresses_permissions?: { addresses: TeamAddress[] }[];
}
