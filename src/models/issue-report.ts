export type IssueUrgency = 'low' | 'normal' | 'high' | 'emergency';

/** A maintenance task. */
export interface IssueReport {
  id: number;
  title: string | null;
  description: string | null;
  status: 'reported' | 'approved' | 'in_progress' | 'done';
  urgency: IssueUrgency;
  /** None: it belongs to the account as a whole. */
  address_id: number | null;
  type_display_name: string | null;
  reporter_name: string | null;
  /** ISO dates or date-times. */
  due_date: string | null;
  created_at: string;
  resolved_at: string | null;
  archived_at: string | null;
}

export function isOpenIssue({ status, archived_at }: IssueReport): boolean {
  return status !== 'done' && !archived_at;
}
