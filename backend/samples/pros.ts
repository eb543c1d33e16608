/*
 * Creates the pros of three accounts and puts them on the lists of the properties in their city.
 * For each account, all pros are created first and then listed in the order in which they are
 * written. Creation order and list order are separate on purpose, since each decides something
 * different. The result has the same keys as the people table, so other samples can refer to a pro
 * by name.
 */
import { addToList } from '../pros/lists.ts';
import { pros, teams, type Pro } from '../records/pro.ts';
import { serviceCategories } from '../records/service.ts';
import { teamServices } from '../records/team-service.ts';
import { named, Sample } from '../sample.ts';
import type { Store, Stored } from '../store.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

/**
 * The city must be spelled exactly as in the properties, because the two are compared as text.
 * Leaving out the last value makes the pro private.
 */
type Person = [
  first_name: string,
  last_name: string,
  team: string,
  category: string,
  city: string,
  isPrivate?: boolean,
];

/** The first pro for a kind of work in a city comes first on the lists of the properties there. */
const people = {
  rental: {
    rosa: ['Rosa', 'Delgado', 'Bright Turnovers', 'regular_cleaning', 'San Diego'],
    marcus: ['Marcus', 'Webb', 'Webb & Sons Cleaning', 'regular_cleaning', 'San Diego'],
    hana: ['Hana', 'Sato', 'Sato Home Care', 'regular_cleaning', 'Austin'],
    tom: ['Tom', 'Brandt', 'Brandt Handyman', 'handyman', 'San Diego'],
    elena: ['Elena', 'Petrova', 'Clear Water Pools', 'pool_cleaning', 'Austin'],
    jamal: ['Jamal', 'Carter', 'Fresh Linen Service', 'laundry', 'San Diego'],
    chloe: ['Chloé', 'Martin', 'Martin Cleaning', 'regular_cleaning', 'Austin', false],
    nina: ['Nina', 'Kowalski', 'Kowalski Cleaning', 'regular_cleaning', 'San Diego', false],
    omar: ['Omar', 'Haddad', 'Haddad Home Services', 'regular_cleaning', 'San Diego', false],
  },
  regular: {
    amara: ['Amara', 'Nwosu', 'Nwosu Home Cleaning', 'regular_cleaning', 'San Francisco'],
    lena: ['Lena', 'Fischer', 'Fischer Cleaning', 'regular_cleaning', 'San Francisco', false],
  },
  company: { victor: ['Victor', 'Lang', 'Night Shift Cleaning', 'regular_cleaning', 'San Francisco'] },
} satisfies Record<string, Record<string, Person>>;

/** In cents. For other work, the pros name the price afterwards. */
const rates: Record<string, number> = { regular_cleaning: 9500, pool_cleaning: 8500, laundry: 4550 };

/** The pros of each account, by first name. */
export const samplePros = new Sample(({ store, need }) => {
  // The type parameter keeps the exact names of the crew, so a misspelled pro is a type error in
  // the samples that use them.
  const prosOf = <Name extends string>(accountType: keyof typeof people, crew: Record<Name, Person>) => {
    const { account_id } = need(sampleAccounts)[accountType];
    const properties = Object.values(need(sampleProperties)[accountType]);
    const everybody = Object.values<Person>(crew);

    // Private pros are made last: the booking form begins with a list's newest pro, and can only assign private pros.
    const made = new Map(
      everybody
        .toSorted((a, b) => Number(isPrivate(a)) - Number(isPrivate(b)))
        .map((person) => [person, createSamplePro(store, account_id, person, everybody.indexOf(person))]),
    );
    // Goes through the crew in written order, not creation order, so the first pro for a kind of
    // work is added to the lists first.
    return named(crew, (person) => {
      // The map is keyed by the tuple object itself. Each person in the crew was created above, so
      // the lookup finds a pro and the cast holds.
      const pro = made.get(person) as Stored<Pro>;
      const [, , , category, city] = person;
      // A category key that matches no service category falls back to id 1.
      const service_type_id = serviceCategories.find(({ key }) => key === category)?.id ?? 1;
      for (const { id } of properties.filter((property) => property.city === city)) {
        addToList(store, account_id, { address_id: id, service_type_id }, pro);
      }
      // Goes through all team services of the account but changes only this pro's. A pool
      // cleaner's become 8500; a handyman has no entry in rates, so the price is undefined.
      for (const { id, homekeeper_id } of store.list(teamServices, account_id)) {
        if (homekeeper_id === pro.id) store.update(teamServices, account_id, id, { price: rates[category] });
      }
      return pro;
    });
  };
  return {
    rental: prosOf('rental', people.rental),
    regular: prosOf('regular', people.regular),
    company: prosOf('company', people.company),
  };
});

/**
 * Only a missing value counts as private; an explicit false is kept.
 */
const isPrivate = (person: Person): boolean => person[5] ?? true;

/**
 * The position is the pro's place in the written crew, so phone numbers don't depend on the order
 * of creation. They start again for each account and can repeat between accounts.
 */
function createSamplePro(store: Store, account: number, person: Person, position: number): Stored<Pro> {
  const [first_name, last_name, team_name] = person;
  // The team is created while these fields are put together, so its id exists before the pro is
  // stored. For the email address, accents are split from their letters and removed: Chloé becomes
  // chloe.
  return store.create(pros, account, {
    name: `${first_name} ${last_name}`,
    first_name,
    last_name,
    email: `${first_name}.${last_name}@example.com`.toLowerCase().normalize('NFD').replace(/\p{M}/gu, ''),
    phone: `+1619555010${position}`,
    state: 'active',
    is_private: isPrivate(person),
    main_team_id: store.create(teams, account, { url_suffix: null }).id,
    team_name,
  });
}
