import { kind, type Store } from '../store.ts';

/** The kinds of maintenance tasks. */
export const issueReportTypes = [
  { id: 2, name: 'damage' },
  { id: 3, name: 'low_inventory' },
  { id: 34, name: 'other' },
  { id: 67, name: 'pest_report' },
  { id: 100, name: 'utility_issue' },
];

/** Turns a type or urgency such as "low_inventory" into "Low Inventory". */
export const labelOf = (name: string): string =>
  name.replaceAll('_', ' ').replace(/\b\w/g, (letter) => letter.toUpperCase());

export function typeNamed(name: string): number {
  const type = issueReportTypes.find((type) => type.name === name);
  if (!type) throw new Error(`There is no type of task named "${name}".`);
  return type.id;
}

export const statuses = ['reported', 'approved', 'in_progress', 'done'] as const;
export const urgencies = ['low', 'normal', 'high', 'emergency'] as const;

/** A maintenance task. The functions in `maintenance/` change it. */
export interface IssueReport {
  address_id: number | null;
  /** Null for a pro's report and a logged issue. */
  title: string | null;
  description: string | null;
  status: (typeof statuses)[number];
  urgency: (typeof urgencies)[number];
  issue_report_type_id: number;
  /** A day, or the moment when this day begins on the device where it was chosen. */
  due_date: string | null;
  /** The place among the unarchived tasks with the same status. */
  display_order: number;
  created_at: string;
  resolved_at: string | null;
  archived_at: string | null;
  /** Null if nobody from the account has reported the task. */
  reporter_id: number | null;
  reporter_name: string;
  assigned_to_concierge: boolean;
  custom_fields: Record<string, string | number | boolean | null>;
  /** The plan that made the task. */
  maintenance_plan_id?: number;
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

/** The links from all tasks to one record. */
export const linksTo = (
  store: Store,
  account: number,
  type: IssueReportAttachment['attachable_type'],
  id: number,
) =>
  store
    .list(issueReportAttachments, account)
    .filter((link) => link.attachable_type === type && link.attachable_id === id);

export interface IssueReportPhoto {
  issue_report_id: number;
  photo_url: string;
  /** The name of the file. */
  description: string | null;
}

export const issueReportPhotos = kind<IssueReportPhoto>('issue-report-photo');

/** An entry of a task's feed. */
export interface IssueReportActivity {
  issue_report_id: number;
  activity_type:
    'comment' | 'update' | 'create_file' | 'delete_file' | 'create_attachment' | 'delete_attachment';
  description: string;
  data: object;
  /** The user with their name at that time: the user may be deleted later. */
  by_user: { id: number; first_name: string; last_name: string } | null;
  created_at: string;
}

export const issueReportActivities = kind<IssueReportActivity>('issue-report-activity');
