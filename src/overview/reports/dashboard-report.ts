/** The name of the report behind the Overview's map. No list shows this report. */
export const OVERVIEW = 'Overview';

export type SortDirection = 'asc' | 'desc';

export interface DashboardReportField {
  /** The field's id within this report. */
  id: number;
  field_key: string;
  field_name: string;
  field_order: number;
  is_field_visible: boolean;
  type: 'string' | 'number' | 'date';
  dashboard_report_type_field_id: number;
  sort: SortDirection;
}

export interface FilterCondition {
  operator: string;
  value: string;
}

export interface DashboardReportFilter extends FilterCondition {
  field_id: number;
  dashboard_report_type_field_id: number;
}

export interface ReportSort {
  /** Empty until a column is chosen. */
  field_key: string;
  sort: SortDirection;
}

/** A report as the list has it. */
export interface ListedReport {
  id: number;
  name: string;
  /** The key of its date column; empty for the overview type. */
  default_date_key: string;
}

/** One value for each of the report's fields, hidden ones too. */
export type DataRow = (string | number | null)[];

export interface DashboardReport extends ListedReport {
  settings: {
    fields: DashboardReportField[];
    filters: DashboardReportFilter[];
    /** Only the first entry counts. */
    sort_by_field_keys: ReportSort[];
    default_date_key: string;
  };
  data: { rows: DataRow[] };
}

export interface DashboardReportType {
  id: number;
  key: string;
  display_name: string;
}

export interface MapEvent {
  latitude: number | null;
  longitude: number | null;
  event: { name: string; data: unknown };
}

/** Where the values of this key stand in a row; -1 without such a column. */
export function positionOfKey({ settings }: DashboardReport, key: string): number {
  return settings.fields.findIndex(({ field_key }) => field_key === key);
}

export function filtersOn(
  { settings }: DashboardReport,
  column: DashboardReportField,
): DashboardReportFilter[] {
  return settings.filters.filter(
    (filter) => filter.dashboard_report_type_field_id === column.dashboard_report_type_field_id,
  );
}
