import { kind } from '../store.ts';

export interface ReportColumn {
  field_key: string;
  field_name: string;
  is_field_visible: boolean;
}

export interface ReportFilter {
  field_key: string;
  operator: string;
  value: string;
}

/** How the account wants to read one kind of its records. The rows are worked out whenever it is read. */
export interface Report {
  name: string;
  template: 'overview' | 'jobs' | 'maintenances' | 'reservations';
  /** The name that it had as one of the default reports, so that it is not made again after a rename. */
  default_name: string | null;
  /** In their order. */
  columns: ReportColumn[];
  filters: ReportFilter[];
  /** The key is empty until a column is chosen. */
  sort: { field_key: string; sort: 'asc' | 'desc' };
}

export const reports = kind<Report>('report');
