import type { Address } from './address';

export type TeamAddress = Pick<Address, 'id' | 'address_name' | 'address1' | 'address2' | 'add_state'>;

/** A group: properties that some users look after together. */
export interface AccountTeam {
  id: number;
  name: string;
  /** The group above. Missing, null or 0 at the top. */
  parent_team_id?: number | null;
  address_ids: number[];
  addresses: TeamAddress[];
  team_members: AccountTeamMember[];
}

/** A user's membership of a group. */
export interface AccountTeamMember {
  /** The id of the membership, not of the user. */
  id: number;
  customer_member_id: number;
  customer_member_name: string;
  customer_account_team_id: number;
  role: 'manage';
}
