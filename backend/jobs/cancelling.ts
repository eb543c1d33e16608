import type { BackEnd } from '../http.ts';
import { changeJob, findJob, findOpenJob, isCancelled, type Job } from '../records/job.ts';
import { comingJobsOf, plans, type Plan } from '../records/plan.ts';
import type { Stored } from '../store.ts';
import { endSearch } from './assignment.ts';
import { now } from './times.ts';

interface Cancellation {
  job_id: number;
  /** Now, unless said. */
  at?: string;
}

/** The customer cancels one job. A finished one is refused; a second time changes nothing. */
export function cancelJob(
  { store }: BackEnd,
  account: number,
  { job_id, at = now() }: Cancellation,
): Stored<Job> {
  return store.transaction(() => {
    const stored = findJob(store, account, job_id);
    if (isCancelled(stored)) return stored;
    const job = findOpenJob(store, account, job_id);
    endSearch(store, account, job, at);
    return changeJob(store, account, job_id, {
      job_progress: job.requested_until ? 'request_cancelled' : 'client_cancelled',
      issue: null,
      cancelled_at: at,
    });
  });
}

/** Ends a plan and the jobs of it that have not begun. */
export function cancelPlan(backEnd: BackEnd, account: number, plan: Stored<Plan>): void {
  const { store } = backEnd;
  store.transaction(() => {
    for (const job of comingJobsOf(store, account, plan)) {
      if (job.job_progress !== 'in_progress') cancelJob(backEnd, account, { job_id: job.id });
    }
    store.update(plans, account, plan.id, { state: 'cancelled' });
  });
}
