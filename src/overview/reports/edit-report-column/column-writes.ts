import {
  type DashboardReport,
  type DashboardReportField,
  type FilterCondition,
  filtersOn,
  type ReportSort,
  type SortDirection,
} from '../dashboard-report';
import type { FieldEntry } from '../dashboard-service';
import { listedColumns, sortOf } from '../report-columns';

/** A column as the person wants it. */
export interface ColumnWish {
  showColumn: boolean;
  sortByThisColumn: boolean;
  sortType: SortDirection;
  /** The stored filters of the column that were not removed. */
  kept: FilterCondition[];
  added: FilterCondition | null;
  /** For the status column only. */
  statuses: string[];
}

/** What has to be written; the rest stays as it is stored. */
export interface ColumnWrites {
  sort?: ReportSort;
  fields?: FieldEntry[];
  filters?: FilterCondition[];
}

export function isJobStatusField({ field_key, field_name }: DashboardReportField): boolean {
  return field_key === 'jobs.status' || field_key === 'job.status' || field_name.toLowerCase() === 'status';
}

export function columnWrites(
  report: DashboardReport,
  column: DashboardReportField,
  wish: ColumnWish,
): ColumnWrites {
  return {
    sort: sortToWrite(report, column, wish),
    fields:
      wish.showColumn === column.is_field_visible ? undefined : getChangeShowColumnPayload(report, column),
    filters: filtersToWrite(report, column, wish),
  };
}

function sortToWrite(
  report: DashboardReport,
  column: DashboardReportField,
  wish: ColumnWish,
): ReportSort | undefined {
  const stored = sortOf(report, column);
  if (wish.sortByThisColumn)
    return stored === wish.sortType ? undefined : { field_key: column.field_key, sort: wish.sortType };
  const next =
    stored && listedColumns(report).find((other) => other.is_field_visible && other.id !== column.id);
  return next && { field_key: next.field_key, sort: next.sort };
}

/** All columns, also those that no page lists: links, colours and the map depend on them. */
function getChangeShowColumnPayload(
  { settings }: DashboardReport,
  column: DashboardReportField,
): FieldEntry[] {
  return settings.fields.map(
    ({ id, dashboard_report_type_field_id, field_name, field_order, is_field_visible }) => ({
      dashboard_report_type_field_id,
      field_name,
      field_order,
      is_field_visible: id === column.id ? !is_field_visible : is_field_visible,
    }),
  );
}

function filtersToWrite(
  report: DashboardReport,
  column: DashboardReportField,
  { kept, added, statuses }: ColumnWish,
): FilterCondition[] | undefined {
  if (isJobStatusField(column)) return statuses.length ? [{ operator: 'in', value: statuses.join(',') }] : [];
  if (added) return [added];
  return kept.length < filtersOn(report, column).length ? kept : undefined;
}
