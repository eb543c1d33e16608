import { now, nowInMs } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { pay } from '../money/paying.ts';
import {
  changeJob,
  findJob,
  findOpenJob,
  isCancelled,
  isClosed,
  isUnderWay,
  timeJob,
  type Job,
  type TimedJob,
} from '../records/job.ts';
import { comingJobsOf, plans, type Plan } from '../records/plan.ts';
import type { Store, Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import { endSearch } from './assignment.ts';
import { chargedPrice, returnExcess } from './payment.ts';

const freeUntilHoursBefore = 24;

/**
 * The customer cancels one job; late, that costs half its price unless it is moved. A second time changes nothing.
 * If no card pays the fee, it is owed, or with `unattended: false` the job stays.
 */
export function cancelJob(
  backEnd: BackEnd,
  account: number,
  { job_id, unattended = true }: { job_id: number; unattended?: boolean },
): Stored<Job> {
  const { store } = backEnd;
  return store.transaction(() => {
    const job = timeJob(store, account, findJob(store, account, job_id));
    const cancelled = withdrawJob(backEnd, account, { job_id });
    const amount = cancellationFee(store, account, job);
    if (amount) pay(backEnd, account, { purpose: 'cancellation_fee', job_id, amount, unattended });
    return cancelled;
  });
}

/**
 * What it costs the customer to cancel the job now, in cents. While the platform lacks a pro for the job, or after one did
 * not come, cancelling is free until the start, and then costs only for the pros who came. What a pro has reported counts
 * from then on, whenever the customer confirms it.
 */
export function cancellationFee(store: Store, account: number, job: TimedJob): number {
  const lacksPro = !!job.search || job.issue === 'customer_reported_hk_no_showed';
  const freeUntil = lacksPro ? job.start : job.start.minus({ hours: freeUntilHoursBefore });
  const cancelledAt = job.issue?.startsWith('hk_') && job.issue_at ? Date.parse(job.issue_at) : nowInMs();
  if (isClosed(job) || cancelledAt < freeUntil.toMillis()) return 0;
  return Math.round(chargedPrice(store, account, job, lacksPro ? 0 : undefined) / 2);
}

/** Ends a job without a fee, and returns what was paid for it. A finished one is refused. */
export function withdrawJob(backEnd: BackEnd, account: number, { job_id }: { job_id: number }): Stored<Job> {
  const { store } = backEnd;
  return store.transaction(() => {
    const stored = findJob(store, account, job_id);
    if (isCancelled(stored)) return stored;
    const job = findOpenJob(store, account, job_id);
    endSearch(store, account, job);
    const cancelled = changeJob(store, account, job_id, {
      job_progress: job.requested_until ? 'request_cancelled' : 'client_cancelled',
      issue: null,
      cancelled_at: now(),
    });
    returnExcess(backEnd, account, cancelled);
    announce(backEnd, account, 'booking.cancelled', cancelled);
    return cancelled;
  });
}

/**
 * Ends a plan and the jobs of it that have not begun; without a fee where another plan took its place. When it is moved,
 * a pro who is on the way by now still comes.
 */
export function cancelPlan(backEnd: BackEnd, account: number, plan: Stored<Plan>): void {
  const { store } = backEnd;
  const end = plan.is_replaced ? withdrawJob : cancelJob;
  store.transaction(() => {
    for (const job of comingJobsOf(store, account, plan)) {
      const stays = job.job_progress === 'in_progress' || (plan.is_replaced && isUnderWay(job));
      if (!stays) end(backEnd, account, { job_id: job.id });
    }
    store.update(plans, account, plan.id, { state: 'cancelled' });
  });
}
