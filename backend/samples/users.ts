import { groupMembers, groups } from '../records/group.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

/** The group manager looks after the properties in Austin. */
export const sampleGroups = new Sample(({ store, need }) => {
  const { id: manager, account_id } = need(sampleAccounts).rentalManager;
  const inAustin = Object.values(need(sampleProperties).rental).filter(({ city }) => city === 'Austin');
  const austin = store.create(groups, account_id, {
    name: 'Austin',
    parent_team_id: null,
    address_ids: inAustin.map(({ id }) => id),
  });
  store.create(groupMembers, account_id, {
    customer_member_id: manager,
    customer_account_team_id: austin.id,
    role: 'manage',
  });
  return { austin };
});
