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

/** How the account wants to see one kind of its records. The rows are worked out on each reading. */
export interface Report {
  name: string;
  template: 'overview' | 'jobs' | 'maintenances' | 'reservations';
  /** The report's name among the defaults, so that it isn't added again after the account has renamed it. */
  default_name: string | null;
  columns: ReportColumn[];
  filters: ReportFilter[];
  /** The key is empty until a column is chosen. */
  sort: { field_key: string; sort: 'asc' | 'desc' };
}

export const reports = kind<Report>('report');
