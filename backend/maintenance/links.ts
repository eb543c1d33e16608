import { fail } from '../http.ts';
import { users } from '../records/account.ts';
import { bookings } from '../records/booking.ts';
import {
  issueReportAttachments,
  issueReportPhotos,
  linksTo,
  type IssueReport,
  type IssueReportAttachment,
  type IssueReportPhoto,
} from '../records/issue-report.ts';
import { items } from '../records/item.ts';
import type { Store, Stored } from '../store.ts';
import { addActivity, type Actor } from './activities.ts';

type Target = Omit<IssueReportAttachment, 'issue_report_id'>;

function refuseStranger(store: Store, account: number, task: IssueReport, target: Target): void {
  const { attachable_type: type, attachable_id: id } = target;
  if (type === 'CustomerMember') {
    if (!store.get(users, account, id)) fail(422, 'This user does not exist any more.');
  } else if (type === 'Booking') {
    if (store.get(bookings, account, id)?.address_id !== task.address_id)
      fail(422, 'This job is not at the property of the task.');
  } else if (store.get(items, account, id)?.address_id !== task.address_id) {
    fail(422, 'This item is not at the property of the task.');
  }
}

/** Linking a record to the task again returns the same link. */
export function link(
  store: Store,
  account: number,
  task: Stored<IssueReport>,
  { attachable_type, attachable_id }: Target,
  actor: Actor,
): Stored<IssueReportAttachment> {
  const data = { attachable_type, attachable_id };
  const issue_report_id = task.id;
  return store.transaction(() => {
    const known = linksTo(store, account, attachable_type, attachable_id).find(
      (link) => link.issue_report_id === issue_report_id,
    );
    if (known) return known;
    refuseStranger(store, account, task, data);
    addActivity(store, account, { issue_report_id, activity_type: 'create_attachment', data }, actor);
    return store.create(issueReportAttachments, account, { issue_report_id, ...data });
  });
}

export function unlink(
  store: Store,
  account: number,
  { id, issue_report_id, ...data }: Stored<IssueReportAttachment>,
  actor: Actor,
): void {
  store.transaction(() => {
    store.remove(issueReportAttachments, account, id);
    addActivity(store, account, { issue_report_id, activity_type: 'delete_attachment', data }, actor);
  });
}

export function addPhoto(
  store: Store,
  account: number,
  wanted: IssueReportPhoto,
  actor: Actor,
): Stored<IssueReportPhoto> {
  const { issue_report_id } = wanted;
  return store.transaction(() => {
    const photo = store.create(issueReportPhotos, account, wanted);
    const data = { file_id: photo.id };
    addActivity(store, account, { issue_report_id, activity_type: 'create_file', data }, actor);
    return photo;
  });
}

export function removePhoto(
  store: Store,
  account: number,
  { id, issue_report_id }: Stored<IssueReportPhoto>,
  actor: Actor,
): void {
  store.transaction(() => {
    store.remove(issueReportPhotos, account, id);
    addActivity(
      store,
      account,
      { issue_report_id, activity_type: 'delete_file', data: { file_id: id } },
      actor,
    );
  });
}
