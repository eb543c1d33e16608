import type { DashboardReport, ListedReport } from '../../src/overview/reports/dashboard-report.ts';
import type { Report } from '../records/report.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { testOf } from './filters.ts';
import { keyOf, shownOf, type Row } from './rows.ts';
import { templates } from './templates.ts';

/** More fields than any template has. */
const MOST_FIELDS = 100;

/** The fields of a report's template. `id` is their id in this report. */
export function fieldsOf(report: Stored<Report>) {
  const template = templates[report.template];
  return template.fields.map((field, place) => ({
    ...field,
    id: report.id * MOST_FIELDS + place,
    templateFieldId: template.id * MOST_FIELDS + place,
  }));
}

export const showReport = ({ id, name, template }: Stored<Report>): ListedReport => ({
  id,
  name,
  default_date_key: templates[template].date_key,
});

export function showWholeReport(session: Session, report: Stored<Report>): DashboardReport {
  const fields = fieldsOf(report);
  const withField = <T extends { field_key: string }>(list: T[]) =>
    list.flatMap((entry) =>
      fields.filter(({ key }) => key === entry.field_key).map((field) => [entry, field] as const),
    );
  const columns = withField(report.columns);
  const filters = withField(report.filters);
  const tests = filters.map(([filter, field]) => testOf(field, filter));
  const { rows: rowsOf, date_key } = templates[report.template];
  const rows = rowsOf(session).filter((row) => tests.every((passes) => passes(row)));
  return {
    ...showReport(report),
    settings: {
      fields: columns.map(([column, field], place) => ({
        ...column,
        id: field.id,
        field_order: place + 1,
        type: field.type,
        dashboard_report_type_field_id: field.templateFieldId,
        sort: field.key === report.sort.field_key ? report.sort.sort : 'asc',
      })),
      filters: filters.map(([{ operator, value }, field]) => ({
        field_id: field.id,
        dashboard_report_type_field_id: field.templateFieldId,
        operator,
        value,
      })),
      sort_by_field_keys: [report.sort],
      default_date_key: date_key,
    },
    data: {
      rows: sorted(rows, report.sort).map(({ cells }) => columns.map(([, { key }]) => shownOf(cells[key]))),
    },
  };
}

const texts = new Intl.Collator('en', { numeric: true, sensitivity: 'base' });

/**
 * Empty cells come last in both directions. Rows with equal cells follow the direction: in descending order, the latest
 * job of a day comes first.
 */
function sorted(rows: Row[], { field_key, sort }: Report['sort']): Row[] {
  const sign = sort === 'asc' ? 1 : -1;
  return (sort === 'asc' ? rows : rows.toReversed()).toSorted((row, other) => {
    const [a, b] = [keyOf(row.cells[field_key]), keyOf(other.cells[field_key])];
    if (a === null || b === null) return Number(a === null) - Number(b === null);
    return (
      sign * (typeof a === 'number' && typeof b === 'number' ? a - b : texts.compare(String(a), String(b)))
    );
  });
}
