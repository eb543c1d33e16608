import type { DashboardReport, DashboardReportField } from './dashboard-report';
import { type ColumnWish, columnWrites } from './edit-report-column/column-writes';
import { customFilters, periodOf, presetFilters } from './report-table/date-filter';
import { buildRows, parsePaymentMethod, tableColumnsOf } from './report-table/report-rows';

const fields = [
  ['address.address_1', 'Address'],
  ['jobs.date', 'Date'],
  ['jobs.due', 'Date'],
  ['jobs.status', 'Status'],
  ['address.id', ''],
  ['jobs.id', ''],
].map(([field_key = '', field_name = ''], place): DashboardReportField => ({
  id: place,
  field_key,
  field_name,
  field_order: place + 1,
  is_field_visible: !!field_name,
  type: 'string',
  dashboard_report_type_field_id: 100 + place,
  sort: 'desc',
}));

const report: DashboardReport = {
  id: 1,
  name: 'Scheduled Jobs',
  default_date_key: 'jobs.date',
  settings: {
    fields,
    filters: [{ field_id: 2, dashboard_report_type_field_id: 102, operator: 'contains', value: 'May' }],
    sort_by_field_keys: [{ field_key: 'jobs.date', sort: 'asc' }],
    default_date_key: 'jobs.date',
  },
  data: {
    rows: [
      ['1 Elm', 'May 1', 'May 2', 'Scheduled', 7, 70],
      ['2 Elm', 'May 3', null, null, null, null],
    ],
  },
};

it.each([
  ['Scheduled Jobs', ['address 7', 'job 7 70']],
  ['Completed Jobs', ['address 7', 'past 70']],
  ['My Jobs', ['address 7']],
])('gives each column of "%s" its own value, and links what has an id', (name, expected) => {
  const opened: string[] = [];
  const rows = buildRows({ ...report, name }, new Map([[7, '#ff0000']]), {
    goToAddress: (id) => opened.push(`address ${id}`),
    goToScheduledJob: (addressId, id) => opened.push(`job ${addressId} ${id}`),
    goToPastJob: (_, id) => opened.push(`past ${id}`),
  }).map(({ id: _id, ...cells }) => Object.values(cells));
  for (const cell of rows.flat()) cell.action?.();
  expect(opened).toEqual(expected);
  expect(rows[0]).toMatchObject([
    { value: '1 Elm', color: '#ff0000' },
    { value: 'May 1' },
    { value: 'May 2' },
    {},
  ]);
  expect(tableColumnsOf(report).titles).toEqual(['Property', 'Date', 'Date', 'Status']);
});

it.each([
  ['card visa 4242', 'Card ending in 4242'],
  ['card', 'Card'],
  ['us_bank_account 6789', 'Bank Account ending in 6789'],
  ['bundle', 'Bundle credit'],
  ['constructor', ''],
  ['', ''],
])('reads the payment method "%s"', (value, text) => expect(parsePaymentMethod(value)).toBe(text));

it.each([
  ['all_time', []],
  ['today', [{ operator: 'equals', value: '{today}' }]],
  ['tomorrow', [{ operator: 'equals', value: '{tomorrow}' }]],
  ['last_week', [{ operator: 'between', value: '{last_week}' }]],
  ['past', [{ operator: '<=', value: '{today}' }]],
  ['future', [{ operator: '>=', value: '{today}' }]],
])('writes the period "%s" and reads it back', (key, filters) => {
  expect(presetFilters(key)).toEqual(filters);
  expect(periodOf(filters[0]).customStringSelect).toBe(key);
});

it('reads a custom period and writes the same days', () => {
  const filter = { operator: 'between', value: '{"from": "2025/03/01", "to": "2025/03/31"}' };
  const { start, end } = periodOf(filter);
  expect(customFilters({ start: String(start), end: String(end) })).toEqual([filter]);
});

const added = { operator: 'equals', value: 'June' };
const kept = report.settings.filters;

it.each<[string, number, Partial<ColumnWish>, object]>([
  ['nothing without a change', 1, { sortByThisColumn: true }, {}],
  [
    'a new direction',
    1,
    { sortByThisColumn: true, sortType: 'desc' },
    { sort: { field_key: 'jobs.date', sort: 'desc' } },
  ],
  ['the next listed column as the sort', 1, {}, { sort: { field_key: 'jobs.due', sort: 'desc' } }],
  ['no filters while the stored one stays', 2, { kept }, {}],
  ['a removed filter', 2, {}, { filters: [] }],
  ['a replaced filter', 2, { added }, { filters: [added] }],
  [
    'the chosen states',
    3,
    { statuses: ['scheduled', 'completed'] },
    { filters: [{ operator: 'in', value: 'scheduled,completed' }] },
  ],
  [
    'all columns when one is hidden',
    2,
    { kept, showColumn: false },
    {
      fields: [true, true, false, true, false, false].map((is_field_visible): unknown =>
        expect.objectContaining({ is_field_visible }),
      ),
    },
  ],
])('saving a column writes %s', (_, place, wish, writes) => {
  const plain: ColumnWish = {
    showColumn: true,
    sortByThisColumn: false,
    sortType: 'asc',
    kept: [],
    added: null,
    statuses: [],
  };
  expect(columnWrites(report, fields[place]!, { ...plain, ...wish })).toEqual(writes);
});
