import { DateTime } from 'luxon';
import { fullName } from '../records/account.ts';
import { issueReports, type IssueReport } from '../records/issue-report.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties, type RentalName } from './properties.ts';

type Report = [
  property: RentalName,
  title: string,
  status: IssueReport['status'],
  urgency: IssueReport['urgency'],
  type: number,
  reportedDaysAgo: number,
  dueInDays: number | null,
];

const reports: Report[] = [
  ['sunsetLoft', 'Bathroom faucet drips', 'reported', 'normal', 100, 1, 6],
  ['laJollaCottage', 'Cracked tile in the shower', 'approved', 'high', 2, 4, 3],
  ['laJollaCottage', 'Ants in the kitchen', 'in_progress', 'high', 67, 2, 1],
  ['littleItalyFlat', 'Wine stain on the living room carpet', 'reported', 'normal', 2, 0, null],
  ['hillcrestHouse', 'Gate does not lock', 'reported', 'emergency', 2, 0, 0],
  ['southCongressCasa', 'Ceiling fan rattles', 'approved', 'low', 34, 9, 20],
  ['zilkerGardenHouse', 'Sprinkler floods the path', 'in_progress', 'normal', 100, 6, 4],
  ['hydeParkCraftsman', 'Torn window screen', 'reported', 'low', 2, 12, null],
  ['sunsetLoft', 'Replace the smoke alarm battery', 'done', 'high', 34, 10, -3],
  ['eastSideStudio', 'Broken bedside lamp', 'done', 'low', 2, 15, null],
];

export const sampleIssueReports = new Sample(({ store, need }) => {
  const { rental } = need(sampleAccounts);
  const properties = need(sampleProperties).rental;
  const now = DateTime.now();
  for (const [display_order, [property, title, status, urgency, type, ago, due]] of reports.entries()) {
    store.create(issueReports, rental.account_id, {
      address_id: properties[property].id,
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
});
