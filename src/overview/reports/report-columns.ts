import {
  type DashboardReport,
  type DashboardReportField,
  OVERVIEW,
  type SortDirection,
} from './dashboard-report';

/** Not listed: links, colours and the map depend on these columns. */
const INTERNAL_KEYS = new Set([
  ...['id', 'address_1', 'address_2', 'city', 'state', 'zipcode', 'country'].map((key) => `address.${key}`),
  ...['id', 'start_time', 'status', 'service_type'].flatMap((key) => [
    `next_job.${key}`,
    `last_completed_job.${key}`,
  ]),
  'maintenances.name',
  'maintenances.id',
]);

/** The columns that a person may change. */
export function listedColumns({ settings }: DashboardReport): DashboardReportField[] {
  return settings.fields.filter(({ field_key, field_name }) => field_name && !INTERNAL_KEYS.has(field_key));
}

/** Undefined unless the report is sorted by this column. */
export function sortOf(
  { settings }: DashboardReport,
  column: DashboardReportField,
): SortDirection | undefined {
  const [first] = settings.sort_by_field_keys;
  return first?.field_key === column.field_key ? first.sort : undefined;
}

export function settingsTitle(report: DashboardReport | undefined): string {
  return report?.name === OVERVIEW ? 'Dashboard Settings' : 'Report Settings';
}
