import { fail } from '../http.ts';
import { reports, type Report } from '../records/report.ts';
import type { Store, Stored } from '../store.ts';
import { templates } from './templates.ts';

/** The application finds the report for its map by this name, and never lists it. */
export const OVERVIEW = 'Overview';

type Wish = Pick<Report, 'name' | 'template'> & Partial<Report>;

const jobsIn = (value: string) => [{ field_key: 'jobs.status', operator: 'in', value }];

const defaults: Wish[] = [
  { name: OVERVIEW, template: 'overview' },
  { name: 'Scheduled Jobs', template: 'jobs', filters: jobsIn('scheduled,in_progress') },
  {
    name: 'Completed Jobs',
    template: 'jobs',
    filters: jobsIn('completed'),
    sort: { field_key: 'jobs.date', sort: 'desc' },
  },
  { name: 'Maintenances', template: 'maintenances' },
  { name: 'Reservations', template: 'reservations' },
];

export function checkName(
  store: Store,
  account: number,
  { id, name, template }: Wish & { id?: number },
): void {
  if (name !== OVERVIEW) return;
  const isTaken = store.list(reports, account).some((other) => other.name === name && other.id !== id);
  if (isTaken || template !== 'overview')
    fail(422, 'The name "Overview" is reserved. Please choose another one.');
}

export function addReport(store: Store, account: number, wish: Wish): Stored<Report> {
  checkName(store, account, wish);
  const { fields, date_key } = templates[wish.template];
  return store.create(reports, account, {
    default_name: null,
    columns: fields.map(({ key, name, isVisible }) => ({
      field_key: key,
      field_name: name,
      is_field_visible: isVisible,
    })),
    filters: [],
    sort: { field_key: date_key, sort: 'asc' },
    ...wish,
  });
}

/** Adds the default reports that the account lacks, and returns all default reports. */
export function addDefaultReports(store: Store, account: number): Stored<Report>[] {
  return store.transaction(() => {
    const known = store.list(reports, account);
    return defaults.map(
      (wish) =>
        known.find(({ name, default_name }) => default_name === wish.name || name === wish.name) ??
        addReport(store, account, { ...wish, default_name: wish.name }),
    );
  });
}
