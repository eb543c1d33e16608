import { addresses } from '../records/address.ts';
import { proPriorities, pros } from '../records/pro.ts';
import { serviceCategories } from '../records/service.ts';
import type { Store } from '../store.ts';
import type { SampleAccounts } from './account.ts';

type Person = [
  first_name: string,
  last_name: string,
  team: string,
  category: string,
  city: string,
  isPrivate?: boolean,
];

const people: Record<'rental' | 'regular' | 'company', Person[]> = {
  rental: [
    ['Rosa', 'Delgado', 'Bright Turnovers', 'regular_cleaning', 'San Diego'],
    ['Marcus', 'Webb', 'Webb & Sons Cleaning', 'regular_cleaning', 'San Diego'],
    ['Hana', 'Sato', 'Sato Home Care', 'regular_cleaning', 'Austin'],
    ['Tom', 'Brandt', 'Brandt Handyman', 'handyman', 'San Diego'],
    ['Elena', 'Petrova', 'Clear Water Pools', 'pool_cleaning', 'Austin'],
    ['Jamal', 'Carter', 'Fresh Linen Service', 'laundry', 'San Diego'],
    ['Chloé', 'Martin', 'Martin Cleaning', 'regular_cleaning', 'Austin', false],
  ],
  regular: [['Amara', 'Nwosu', 'Nwosu Home Cleaning', 'regular_cleaning', 'San Francisco']],
  company: [['Victor', 'Lang', 'Night Shift Cleaning', 'regular_cleaning', 'San Francisco']],
};

export function addPros(store: Store, accounts: SampleAccounts): void {
  for (const [accountType, team] of Object.entries(people)) {
    const { account_id } = accounts[accountType as keyof typeof people];
    const properties = store.list(addresses, account_id);
    for (const [
      index,
      [first_name, last_name, team_name, category, city, is_private = true],
    ] of team.entries()) {
      const pro = store.create(pros, account_id, {
        name: `${first_name} ${last_name}`,
        first_name,
        last_name,
        email: `${first_name.toLowerCase()}.${last_name.toLowerCase()}@example.com`
          .normalize('NFD')
          .replace(/\p{M}/gu, ''),
        phone: `+1619555010${index}`,
        state: 'active',
        is_private,
        main_team_id: account_id * 1000 + index,
        team_name,
      });
      for (const { id } of properties.filter((property) => property.city === city)) {
        store.create(proPriorities, account_id, {
          address_id: id,
          homekeeper_id: pro.id,
          service_type_id: serviceCategories.find(({ key }) => key === category)?.id ?? 1,
          priority: index + 1,
          ignore_homekeeper_availability: false,
        });
      }
    }
  }
}
