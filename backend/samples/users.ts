import { users } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { groupMembers, groups } from '../records/group.ts';
import type { Store } from '../store.ts';
import type { SampleAccounts } from './account.ts';

/** The group manager looks after the properties in Austin. */
export function addGroups(store: Store, { rental: { account_id } }: SampleAccounts): void {
  const inAustin = store.list(addresses, account_id).filter((property) => property.city === 'Austin');
  const group = store.create(groups, account_id, {
    name: 'Austin',
    parent_team_id: null,
    address_ids: inAustin.map((property) => property.id),
  });
  for (const user of store.list(users, account_id).filter((user) => user.role === 'member')) {
    store.create(groupMembers, account_id, {
      customer_member_id: user.id,
      customer_account_team_id: group.id,
      role: 'manage',
    });
  }
}
