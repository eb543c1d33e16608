import type { CustomerMember } from '~/models/customer-member';
import type { IssueReport } from '~/models/issue-report';
import { CSV_HEADERS, csvRows } from './tasks-csv';

const ann = { id: 3, first_name: 'Ann', last_name: 'Lee' };
const bo = { id: 8, first_name: 'Bo', last_name: 'Day' };
const names = {
  properties: new Map([[5, { address_name: 'Lakeside Cottage Number Two', address1: '', address2: '' }]]),
  types: [],
  users: [ann, bo] as CustomerMember[],
};

const rowsOf = (...tasks: object[]) =>
  csvRows(tasks as IssueReport[], names).map((row) =>
    Object.fromEntries(CSV_HEADERS.map((header, index) => [header, row[index]])),
  );

it('sorts by status, then by order', () => {
  const rows = rowsOf(
    { title: 'A', status: 'done', display_order: 0 },
    { title: 'B', status: 'reported', display_order: 5 },
    { title: 'C', status: 'reported', display_order: 2 },
  );
  expect(rows.map((row) => `${row['Title']}${row['Order']}`)).toEqual(['C2', 'B5', 'A']);
});

it('writes the people, photos, activities, jobs and items of a task in plain words', () => {
  const change = (old_params: object, new_params: object) => ({
    by_user: ann,
    data: { old_params, new_params },
  });
  const job_data = {
    service_name: 'Laundry',
    start_datetime_local: '2099-03-07T14:30:00',
    homekeeper_jobs: [{ homekeeper: { name: 'Rosa' } }],
  };
  const [row] = rowsOf({
    issue_report_type: { name: 'water_heater_repair' },
    address_id: 5,
    assigned_to_concierge: true,
    members: [bo, ann],
    bookings: [{ id: 1, job_data }],
    room_objects: [{ name: 'Boiler' }, { name: 'Tap' }],
    issue_report_photos: [{}, {}],
    activities: [
      change({ status: 'reported', title: 'Leak' }, { status: 'done', title: '' }),
      { activity_type: 'create_file', by_user: bo },
      { activity_type: 'comment', data: { content: 'Call <Jo> & co' } },
    ],
  });
  expect(row).toMatchObject({
    Type: 'Water Heater Repair',
    Property: 'Lakeside Cottage Num..',
    Member: 'Concierge, Ann Lee, Bo Day',
    Photos: 2,
    Activity:
      'Ann Lee updated field Status from New to Done, Ann Lee cleared field Title; Bo Day uploaded a file; Call <Jo> & co',
    Jobs: 'Laundry Mar 7 2:30pm - Rosa',
    Items: 'Boiler, Tap',
  });
});
