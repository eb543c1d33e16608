import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { countItem, readCount } from '../inventory/stock.ts';
import { endSearch, existingPro, payDoneJob, type Assignment } from '../jobs/assignment.ts';
import { beginChecklist, lacksAnswers } from '../jobs/checklist.ts';
import { notifyOfJob } from '../jobs/notifying.ts';
import { losePro } from '../jobs/search.ts';
import { jobPros, sharesOf } from '../records/job-pro.ts';
import { jobToDos, type JobToDo, type Mark } from '../records/job-to-do.ts';
import { changeJob, findJob, isCancelled, isSettled, type Job } from '../records/job.ts';
import { moments, momentTexts, type MomentType } from '../records/moment.ts';
import type { Store, Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';

// What a pro reports about a job of theirs.

interface Report {
  job_id: number;
  /** By default every pro of the job. */
  homekeeper_id?: number;
  position?: { latitude: number; longitude: number };
}

/** If a pro can't come, takes them off the job and begins the search for a substitute. */
export function callOut(
  backEnd: BackEnd,
  account: number,
  notice: Assignment & { reason?: string },
): Stored<Job> {
  const { store } = backEnd;
  reporters(store, account, notice);
  return store.transaction(() => {
    // Tells the customer first: the search may end at once.
    notifyOfJob(backEnd, account, findJob(store, account, notice.job_id), {
      template_key: 'customers.sa.unassigned.2',
      title: (property) => `Your pro can't make it to ${property}. We are looking for a substitute.`,
    });
    return losePro(backEnd, account, { ...notice, cause: 'call_out' });
  });
}

const progressMoments = {
  checked_in: 'hk_checked_in',
  on_the_way: 'hk_on_the_way',
  arrived_at_home: 'hk_arrived_at_home',
  in_progress: 'hk_started_cleaning',
} as const;

/** Reports how far a pro is. This also ends any problem that they had reported. */
export const reportProgress = (
  { store }: BackEnd,
  account: number,
  { progress, ...report }: Report & { progress: keyof typeof progressMoments },
): Stored<Job> =>
  note(store, account, report, progressMoments[progress], { job_progress: progress, issue: null });

/** The first report that a pro can't get in asks for help. With the second, the pro gives up. */
export function reportNoAccess(backEnd: BackEnd, account: number, report: Report): Stored<Job> {
  const { store } = backEnd;
  const hasAsked = findJob(store, account, report.job_id).issue === 'hk_initiated_no_access';
  const issue = hasAsked ? 'hk_confirmed_no_access' : 'hk_initiated_no_access';
  const job = note(store, account, report, issue, { job_progress: 'having_issues', issue, issue_at: now() });
  notifyOfJob(backEnd, account, job, {
    template_key: 'change-performance-no-access-v2',
    title: (property) => `Your pro can't get into ${property}.`,
  });
  return job;
}

/** Reports that the customer has cancelled the job. The job stays until the customer confirms this. */
export function reportCancellation(backEnd: BackEnd, account: number, report: Report): Stored<Job> {
  const issue = 'hk_reported_client_cancellation';
  const job = note(backEnd.store, account, report, issue, {
    job_progress: 'having_issues',
    issue,
    issue_at: now(),
  });
  notifyOfJob(backEnd, account, job, {
    template_key: 'change-performance-client-refuses-service',
    title: (property) => `Your pro says that you called off the job at ${property}.`,
  });
  return job;
}

interface Marking extends Pick<Report, 'job_id' | 'homekeeper_id'> {
  /** If several to-dos have this title, the first one counts. */
  title: string;
  /** By default "performed". */
  performance?: Mark;
  /** The answers to the to-do's fields, in order: a text, a photo's address, or a list of addresses. */
  values?: (string | string[] | null)[];
}

/** Marks a to-do of the job's checklist for a pro, and fills in its fields. A count becomes the item's stock. */
export function markToDo(backEnd: BackEnd, account: number, marking: Marking): Stored<JobToDo> {
  const { store } = backEnd;
  const { job_id, title, performance = 'performed', values = [] } = marking;
  return store.transaction(() => {
    const [share] = reporters(store, account, marking);
    beginChecklist(store, account, { id: job_id });
    const toDo =
      store.where(jobToDos, account, 'job_id', job_id).find((toDo) => toDo.title === title) ??
      fail(422, 'This to-do is not part of this job.');
    const options = toDo.options.map((field, position) => {
      const value = values[position];
      if (value === undefined) return field;
      return Array.isArray(value) ? { ...field, json_value: value } : { ...field, value };
    });
    store.update(jobToDos, account, toDo.id, { performance, options });
    const count = values[options.findIndex(({ name }) => name === 'Take Inventory')];
    if (toDo.counts && count) {
      const counted = {
        ...toDo.counts,
        address_id: toDo.address_id,
        count: readCount(String(count)) ?? fail(422, 'A count must be a whole number.'),
      };
      countItem(
        backEnd,
        account,
        counted,
        share && existingPro(store, account, share.homekeeper_id).first_name,
      );
    }
    return { ...toDo, performance, options };
  });
}

/** Completes the job and charges the open part of its price. `minutes` is how long it took, as the pro says. */
export function completeJob(
  backEnd: BackEnd,
  account: number,
  { minutes, ...report }: Report & { minutes?: number },
): Stored<Job> {
  const { store } = backEnd;
  const { job_id } = report;
  return store.transaction(() => {
    for (const { id } of reporters(store, account, report)) {
      store.update(jobPros, account, id, { reported_minutes: minutes });
    }
    const job = findJob(store, account, job_id);
    beginChecklist(store, account, job);
    if (lacksAnswers(store, account, job)) fail(422, 'Please fill in all fields of the checklist first.');
    endSearch(store, account, job);
    payDoneJob(backEnd, account, job);
    const completed = note(store, account, report, 'hk_completed_cleaning', {
      job_progress: 'completed',
      issue: null,
    });
    notifyOfJob(backEnd, account, completed, {
      template_key: 'customers.cleaning_certificate',
      title: (property) => `Your job at ${property} is complete.`,
    });
    return completed;
  });
}

function reporters(store: Store, account: number, { job_id, homekeeper_id }: Report) {
  const job = findJob(store, account, job_id);
  if (isCancelled(job) || job.job_progress === 'completed') fail(422, 'This job is over.');
  const shares = sharesOf(store, account, job).filter(
    (share) => homekeeper_id === undefined || share.homekeeper_id === homekeeper_id,
  );
  return shares.length ? shares : fail(422, 'This pro is not on this job.');
}

function note(
  store: Store,
  account: number,
  report: Report,
  type: MomentType,
  change: Partial<Job>,
): Stored<Job> {
  const { job_id, position } = report;
  return store.transaction(() => {
    const hasStarted = store
      .where(moments, account, 'job_id', job_id)
      .some((moment) => moment.type === 'hk_started_cleaning');
    for (const share of reporters(store, account, report)) {
      store.create(moments, account, {
        address_id: share.address_id,
        job_id,
        homekeeper_job_id: share.id,
        type,
        text: `${existingPro(store, account, share.homekeeper_id).first_name} ${momentTexts[type]}`,
        created_at: now(),
        latitude: position?.latitude ?? null,
        longitude: position?.longitude ?? null,
      });
    }
    const job = changeJob(store, account, job_id, change);
    if (type === 'hk_started_cleaning' && !hasStarted) announce({ store }, account, 'booking.started', job);
    // A job that ended by the clock was already announced.
    if (type === 'hk_completed_cleaning' && !isSettled(job))
      announce({ store }, account, 'booking.completed', job);
    if (type === 'hk_started_cleaning') beginChecklist(store, account, job);
    return job;
  });
}
