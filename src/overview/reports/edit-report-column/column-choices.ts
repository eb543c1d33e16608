import type { SelectItem } from '~/models/select-item';
import type { DashboardReportField } from '../dashboard-report';

export const SORT_TYPE_ITEMS: SelectItem<string>[] = [
  { viewValue: 'Ascending', value: 'asc' },
  { viewValue: 'Descending', value: 'desc' },
];

export const JOB_STATUS_OPTIONS: SelectItem<string>[] = [
  { viewValue: 'Scheduled', value: 'scheduled' },
  { viewValue: 'In Progress', value: 'in_progress' },
  { viewValue: 'Completed', value: 'completed' },
];

/** Columns of other types take no filter here. */
export const OPERATOR_ITEMS: Partial<Record<DashboardReportField['type'], SelectItem<string>[]>> = {
  string: [
    { viewValue: 'Contains', value: 'contains' },
    { viewValue: 'Equals', value: 'equals' },
    { viewValue: 'Starts with', value: 'begins with' },
    { viewValue: 'Ends with', value: 'ends with' },
    { viewValue: 'Does not contain', value: 'not contains' },
    { viewValue: 'Does not equal', value: 'not equals' },
  ],
  number: [
    { viewValue: '>', value: '>' },
    { viewValue: '>=', value: '>=' },
    { viewValue: '=', value: 'equals' },
    { viewValue: '<', value: '<' },
    { viewValue: '<=', value: '<=' },
  ],
};
