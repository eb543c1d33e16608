import { DateTime } from 'luxon';
import { addresses } from '../records/address.ts';
import { fullName } from '../records/account.ts';
import { issueReports, type IssueReport } from '../records/issue-report.ts';
import type { Store } from '../store.ts';
import type { SampleAccounts } from './account.ts';

type Report = [
  property: number,
  title: string,
  status: IssueReport['status'],
  urgency: IssueReport['urgency'],
  type: number,
  reportedDaysAgo: number,
  dueInDays: number | null,
];

const reports: Report[] = [
  [0, 'Bathroom faucet drips', 'reported', 'normal', 100, 1, 6],
  [1, 'Cracked tile in the shower', 'approved', 'high', 2, 4, 3],
  [1, 'Ants in the kitchen', 'in_progress', 'high', 67, 2, 1],
  [3, 'Wine stain on the living room carpet', 'reported', 'normal', 2, 0, null],
  [5, 'Gate does not lock', 'reported', 'emergency', 2, 0, 0],
  [7, 'Ceiling fan rattles', 'approved', 'low', 34, 9, 20],
  [9, 'Sprinkler floods the path', 'in_progress', 'normal', 100, 6, 4],
  [10, 'Torn window screen', 'reported', 'low', 2, 12, null],
  [0, 'Replace the smoke alarm battery', 'done', 'high', 34, 10, -3],
  [8, 'Broken bedside lamp', 'done', 'low', 2, 15, null],
];

export function addIssueReports(store: Store, { rental }: SampleAccounts): void {
  const properties = store.list(addresses, rental.account_id);
  const now = DateTime.now();
  for (const [display_order, [property, title, status, urgency, type, ago, due]] of reports.entries()) {
    store.create(issueReports, rental.account_id, {
      address_id: properties[property]?.id ?? null,
      title,
      description: null,
      status,
      urgency,
      issue_report_type_id: type,
      due_date: due === null ? null : now.plus({ days: due }).toISODate(),
      display_order,
      created_at: now.minus({ days: ago }).toISO(),
      resolved_at: status === 'done' ? now.minus({ days: ago / 3 }).toISO() : null,
      archived_at: null,
      reporter_id: rental.id,
      reporter_name: fullName(rental),
      assigned_to_concierge: false,
      custom_fields: {},
    });
  }
}
