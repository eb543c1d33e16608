import { kind } from '../store.ts';

/** Properties that some users look after together. */
export interface Group {
  name: string;
  parent_team_id: number | null;
  /** Those that were deleted, too: what is still billed there is for the group's card. */
  address_ids: number[];
}

export const groups = kind<Group>('group');

export interface GroupMember {
  customer_member_id: number;
  customer_account_team_id: number;
  role: 'manage';
}

export const groupMembers = kind<GroupMember>('group-member');
