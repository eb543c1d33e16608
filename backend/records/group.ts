import { kind } from '../store.ts';

/** Properties that some users manage together. */
export interface Group {
  name: string;
  parent_team_id: number | null;
  /** Includes deleted properties, because the group's card pays what is still billed there. */
  address_ids: number[];
}

export const groups = kind<Group>('group');

export interface GroupMember {
  customer_member_id: number;
  customer_account_team_id: number;
  role: 'manage';
}

export const groupMembers = kind<GroupMember>('group-member');
