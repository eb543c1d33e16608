import { fail, type BackEnd } from '../http.ts';
import { addPhoto, link } from '../maintenance/links.ts';
import { addTask } from '../maintenance/tasks.ts';
import { typeNamed, type IssueReport } from '../records/issue-report.ts';
import { sharesOf } from '../records/job-pro.ts';
import { findJob } from '../records/job.ts';
import { findPro } from '../records/pro.ts';
import type { Stored } from '../store.ts';
import { uploadJobFile } from './pros-photos.ts';

interface Report {
  job_id: number;
  description: string;
  /** The name of a type of task. By default "damage". */
  type?: string;
}

/** Reports, as the first pro of a job, what they found there. This adds a task with a photo, but without a title. */
export function reportIssue(
  backEnd: BackEnd,
  account: number,
  { description, type = 'damage', ...shot }: Report,
): Stored<IssueReport> {
  const { store } = backEnd;
  const job = findJob(store, account, shot.job_id);
  const [share] = sharesOf(store, account, job);
  const pro = (share && findPro(store, account, share.homekeeper_id)) ?? fail(422, 'This job has no pro.');
  const actor = { by: pro.name };
  return store.transaction(() => {
    const wanted = { address_id: job.address_id, description, issue_report_type_id: typeNamed(type) };
    const task = addTask(backEnd, account, wanted, actor);
    const photo_url = uploadJobFile(backEnd, account, shot);
    link(store, account, task, { attachable_type: 'Booking', attachable_id: job.booking_id }, actor);
    addPhoto(store, account, { issue_report_id: task.id, photo_url, description: null }, actor);
    return task;
  });
}
