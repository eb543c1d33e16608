import type { IssueReportActivity as ShownActivity } from '../../src/models/issue-report.ts';
import { now } from '../clock.ts';
import { fullName, type User } from '../records/account.ts';
import { issueReportActivities, type IssueReportActivity } from '../records/issue-report.ts';
import type { Store, Stored } from '../store.ts';

/** The author of a change: a user, or the name of a pro or of a part of the platform. */
export interface Actor {
  by: Stored<User> | string;
}

export const nameOf = ({ by }: Actor): string => (typeof by === 'string' ? by : fullName(by));

const deeds: Record<IssueReportActivity['activity_type'], string> = {
  comment: 'wrote a note',
  update: 'updated the maintenance task',
  create_file: 'uploaded a photo',
  delete_file: 'deleted a photo',
  create_attachment: 'added an attachment',
  delete_attachment: 'removed an attachment',
};

export function addActivity(
  store: Store,
  account: number,
  entry: Pick<IssueReportActivity, 'issue_report_id' | 'activity_type'> & Pick<ShownActivity, 'data'>,
  actor: Actor,
): Stored<IssueReportActivity> {
  const { by } = actor;
  return store.create(issueReportActivities, account, {
    ...entry,
    description: `${nameOf(actor)} ${deeds[entry.activity_type]}`,
    by_user:
      typeof by === 'string' ? null : { id: by.id, first_name: by.first_name, last_name: by.last_name },
    created_at: now(),
  });
}
