import { addEmployee, recordsOf, whyNotTheirOwn, type Person } from '../employer/staff.ts';
import type { BackEnd } from '../http.ts';

interface HrSystem {
  name: string;
  staff: Person[];
}

const person = (first_name: string | null, last_name: string | null, mailbox: string): Person => ({
  first_name,
  last_name,
  email: `${mailbox}@example.com`,
});

/** The HR systems, by the keys that the application's widget uses. Some people are in both, and some lack a name. */
export const hrSystems = new Map<string, HrSystem>([
  [
    'staffnook',
    {
      name: 'Staffnook',
      staff: [
        person('Imani', 'Walker', 'imani.walker'),
        person('Tomasz', 'Zielinski', 'tomasz.zielinski'),
        person('Jonas', 'Berg', 'Jonas.Berg'),
        person('Sunniva', null, 'sunniva'),
        person(null, null, 'night.desk'),
      ],
    },
  ],
  [
    'rosterwren',
    {
      name: 'Rosterwren',
      staff: [
        person('Imani', 'Walker', 'imani.walker'),
        person('Farid', 'Haddad', 'farid.haddad'),
        person('Colette', 'Marchand', 'colette.marchand'),
      ],
    },
  ],
]);

/**
 * Adds the people whose e-mail address the employer doesn't know yet. Employees removed by hand stay removed. Runs only
 * when a system is linked.
 */
export function syncStaff(backEnd: BackEnd, employer: number, { staff }: Pick<HrSystem, 'staff'>): void {
  const { store } = backEnd;
  store.transaction(() => {
    for (const member of staff) {
      const isKnown = recordsOf(store, employer, member.email).length > 0;
      if (!isKnown && !whyNotTheirOwn(store, employer, member.email)) addEmployee(backEnd, employer, member);
    }
  });
}
