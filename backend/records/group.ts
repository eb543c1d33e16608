import { kind, type Store } from '../store.ts';

/** Properties that some users look after together. */
export interface Group {
  name: string;
  parent_team_id: number | null;
  address_ids: number[];
}

export const groups = kind<Group>('group');

export interface GroupMember {
  customer_member_id: number;
  customer_account_team_id: number;
  role: 'manage';
}

export const groupMembers = kind<GroupMember>('group-member');

/** Takes a property that is gone out of every group. */
export function leaveGroups(store: Store, account: number, property: number): void {
  for (const { id, address_ids } of store.list(groups, account)) {
    if (!address_ids.includes(property)) continue;
    store.update(groups, account, id, { address_ids: address_ids.filter((other) => other !== property) });
  }
}
