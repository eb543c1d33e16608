import { kind } from '../store.ts';

/** The kinds of maintenance tasks. */
export const issueReportTypes = [
  { id: 2, name: 'damage' },
  { id: 3, name: 'low_inventory' },
  { id: 34, name: 'other' },
  { id: 67, name: 'pest_report' },
  { id: 100, name: 'utility_issue' },
];

/** A maintenance task. */
export interface IssueReport {
  address_id: number | null;
  title: string;
  description: string | null;
  status: 'reported' | 'approved' | 'in_progress' | 'done';
  urgency: 'low' | 'normal' | 'high' | 'emergency';
  issue_report_type_id: number;
  due_date: string | null;
  display_order: number;
  created_at: string;
  resolved_at: string | null;
  archived_at: string | null;
  reporter_id: number;
  reporter_name: string;
  assigned_to_concierge: boolean;
  custom_fields: Record<string, string | number | boolean | null>;
}

export const issueReports = kind<IssueReport>('issue-report');

export const isOpen = ({ status, archived_at }: IssueReport): boolean => status !== 'done' && !archived_at;

/** Links a task to a job's booking, a user or an item. */
export interface IssueReportAttachment {
  issue_report_id: number;
  attachable_type: 'Booking' | 'CustomerMember' | 'RoomObject';
  attachable_id: number;
}

export const issueReportAttachments = kind<IssueReportAttachment>('issue-report-attachment');
