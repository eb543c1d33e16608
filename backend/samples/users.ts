import { users, type Role, type User } from '../records/account.ts';
import { groupMembers, groups } from '../records/group.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

/** More people in the sample accounts. They sign in with the same password as the owner. */
export const sampleUsers = new Sample(({ store, need }) => {
  const { rental, regular, employer } = need(sampleAccounts);
  const join = ({ account_id, password }: User, role: Role, first_name: string, last_name: string) => {
    const email = `${first_name}.${last_name}@example.com`.toLowerCase();
    return store.create(users, account_id, {
      account_id,
      first_name,
      last_name,
      email,
      phone: null,
      role,
      password,
    });
  };
  return {
    onTwoGroups: join(rental, 'member', 'Dana', 'Whitfield'),
    onNoGroup: join(rental, 'member', 'Theo', 'Nakamura'),
    partner: join(regular, 'admin', 'Elin', 'Lindqvist'),
    employerAdmins: [join(employer, 'admin', 'Marcus', 'Bell'), join(employer, 'admin', 'Ines', 'Duarte')],
  };
});

/** Austin is a single group with a manager. California has three levels, and two of its groups share a property. */
export const sampleGroups = new Sample(({ store, need }) => {
  const { rentalManager } = need(sampleAccounts);
  const { onTwoGroups } = need(sampleUsers);
  const { rental } = need(sampleProperties);
  const { account_id } = rentalManager;
  type Records = { id: number }[];
  const group = (
    name: string,
    parent: { id: number } | null,
    properties: Records,
    managers: Records = [],
  ) => {
    const made = store.create(groups, account_id, {
      name,
      parent_team_id: parent?.id ?? null,
      address_ids: properties.map(({ id }) => id),
    });
    for (const { id } of managers) {
      store.create(groupMembers, account_id, {
        customer_member_id: id,
        customer_account_team_id: made.id,
        role: 'manage',
      });
    }
    return made;
  };

  const inAustin = Object.values(rental).filter(({ city }) => city === 'Austin');
  const austin = group('Austin', null, inAustin, [rentalManager]);
  const california = group('California', null, []);
  const { sunsetLoft, laJollaCottage, oceanBeachStudio, hillcrestHouse, littleItalyFlat } = rental;
  const sanDiego = group('San Diego', california, [hillcrestHouse, littleItalyFlat]);
  const beaches = group('Beaches', sanDiego, [sunsetLoft, laJollaCottage, oceanBeachStudio], [onTwoGroups]);
  const shortStays = group('Short Stays', sanDiego, [littleItalyFlat, oceanBeachStudio], [onTwoGroups]);
  const empty = group('New Listings', null, []);
  return { austin, california, sanDiego, beaches, shortStays, empty };
});
