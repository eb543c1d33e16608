import { now, nowInMs } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { pay } from '../money/paying.ts';
import { endRequest } from '../pros/lists.ts';
import { prosLacking } from '../records/job-pro.ts';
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
import { isUnanswered, proRequests } from '../records/pro-request.ts';
import type { Store, Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import { endRequestsToMove, endSearch } from './assignment.ts';
import { chargedPrice, returnExcess } from './payment.ts';

const freeUntilHoursBefore = 24;

/**
 * Cancels one job for the customer. A late cancellation costs half the job's price, so use `withdrawJob` if the job is
 * moved. A second call changes nothing. If no card pays the fee, the account owes it; with `unattended: false` the job
 * stays instead.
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
 * What it costs the customer to cancel the job now, in cents. If the job lacks a pro, cancelling is free until the
 * start, and then the fee only covers the pros who came. If a pro has reported a problem, the time of that report counts,
 * however late the customer confirms it.
 */
export function cancellationFee(store: Store, account: number, job: TimedJob): number {
  const freeUntil =
    prosLacking(store, account, job) > 0 ? job.start : job.start.minus({ hours: freeUntilHoursBefore });
  const cancelledAt = job.issue?.startsWith('hk_') && job.issue_at ? Date.parse(job.issue_at) : nowInMs();
  if (isClosed(job) || cancelledAt < freeUntil.toMillis()) return 0;
  return Math.round(chargedPrice(store, account, job, 0) / 2);
}

/** Ends a job without a fee, and returns what was paid for it. A finished job is refused. */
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
 * Ends a plan, those of its jobs that have not begun, and the open pro requests that were to move either. If another
 * plan replaces it, there is no fee, and a pro who is already on the way still comes.
 */
export function cancelPlan(backEnd: BackEnd, account: number, plan: Stored<Plan>): void {
  const { store } = backEnd;
  const end = plan.is_replaced ? withdrawJob : cancelJob;
  store.transaction(() => {
    for (const job of comingJobsOf(store, account, plan)) {
      const isKept = job.job_progress === 'in_progress' || (plan.is_replaced && isUnderWay(job));
      if (isKept) continue;
      endRequestsToMove(backEnd, account, job);
      end(backEnd, account, { job_id: job.id });
    }
    store.update(plans, account, plan.id, { state: 'cancelled' });
    for (const request of store.where(proRequests, account, 'address_id', plan.address_id))
      if (isUnanswered(request) && request.replaced_plan_id === plan.id)
        endRequest(backEnd, account, request, 'because the plan was moved or cancelled');
  });
}
