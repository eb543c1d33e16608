import { fail, type BackEnd } from '../http.ts';
import { blockPro } from '../pros/blocking.ts';
import { feedbacks } from '../records/feedback.ts';
import { jobPros, type JobPro } from '../records/job-pro.ts';
import { findJob, timeJob } from '../records/job.ts';
import type { Store, Stored } from '../store.ts';

export type Answers = Record<string, string | number | boolean | null>;

export type Rating = { homekeeper_job_id: number } & (
  { type: 'positive'; text?: string } | { type: 'negative'; answers?: Answers }
);

/** A share whose pro has done the job. For any other, the call fails. */
export function findFinishedShare(store: Store, account: number, id: number): Stored<JobPro> {
  const share = store.get(jobPros, account, id);
  if (!share || share.left) fail(422, 'This pro was not on this job.');
  const { job_progress } = timeJob(store, account, findJob(store, account, share.job_id));
  return job_progress === 'completed' ? share : fail(422, 'This job is not finished.');
}

/** Rates a pro's share. A complaint takes several calls, so new answers join earlier ones. Null removes an answer. */
export function rateShare(backEnd: BackEnd, account: number, rating: Rating): void {
  const { store } = backEnd;
  const { id, address_id, job_id, homekeeper_id } = findFinishedShare(
    store,
    account,
    rating.homekeeper_job_id,
  );
  const said =
    rating.type === 'positive'
      ? { text: rating.text ?? '', answers: {} }
      : { text: '', answers: asTexts({ ...store.find(feedbacks, String(id))?.answers, ...rating.answers }) };
  store.transaction(() => {
    store.put(feedbacks, account, { address_id, job_id, homekeeper_job_id: id, ...said });
    store.update(jobPros, account, id, { feedback_type: rating.type });
    if (rating.type === 'negative' && rating.answers?.['blacklist_hk'] === true)
      blockPro(backEnd, account, homekeeper_id);
  });
}

const asTexts = (answers: Answers): Record<string, string> =>
  Object.fromEntries(
    Object.entries(answers)
      .filter(([, value]) => value !== null)
      .map(([key, value]) => [key, value === true ? 't' : value === false ? 'f' : String(value)]),
  );
