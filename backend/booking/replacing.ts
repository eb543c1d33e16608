import { fail } from '../http.ts';
import { bookings, type Booking } from '../records/booking.ts';
import {
  findOpenJob,
  hasBegun,
  isCancelled,
  isUnderWay,
  jobOfBooking,
  type TimedJob,
} from '../records/job.ts';
import { comingJobsOf, plans, type Plan } from '../records/plan.ts';
import { find } from '../resource.ts';
import type { Session } from '../session.ts';
import type { Store, Stored } from '../store.ts';

/** The plan or booking that new work replaces. */
export interface Replaced {
  plan_id?: number | null | undefined;
  booking_id?: number | null | undefined;
}

/** Refuses the call if the plan was already moved, for example by another person. */
export function refuseMovedPlan({ state, is_replaced }: Plan): void {
  if (state === 'cancelled' && is_replaced) fail(422, 'This plan was already rescheduled.');
}

/** Like `refuseMovedPlan`, but for a job, even if it was moved with its plan. */
export function refuseMovedJob({ store, account }: Session, booking: Stored<Booking>): void {
  if (booking.is_replaced && isCancelled(jobOfBooking(store, account.id, booking.id)))
    fail(422, 'This job was already rescheduled.');
}

/**
 * Refuses calls of an older application, which cancels the old work before it books the new. If the booking were then
 * refused, the customer would have neither.
 */
export function refuseUnmoved({ is_replaced }: Plan | Booking): void {
  if (!is_replaced) fail(422, 'Please reload this page and try again.');
}

/** The jobs that move with their plan: all coming ones, except those whose pro is on the way or there. */
export const jobsToMove = (store: Store, account: number, plan: Stored<Plan>): TimedJob[] =>
  comingJobsOf(store, account, plan).filter((job) => !isUnderWay(job));

/** The jobs that new work replaces. If they can't be moved any more, the call is refused. */
export function movedJobs(session: Session, { plan_id, booking_id }: Replaced): TimedJob[] {
  const { store, account } = session;
  if (plan_id) {
    const plan = find(session, plans, plan_id);
    refuseMovedPlan(plan);
    if (plan.state === 'cancelled') fail(422, 'This plan was cancelled.');
    return jobsToMove(store, account.id, plan);
  }
  if (!booking_id) return [];
  const booking = find(session, bookings, booking_id);
  refuseMovedJob(session, booking);
  const open = findOpenJob(store, account.id, jobOfBooking(store, account.id, booking.id).id);
  refuseBegun(open);
  return [open];
}

/** Refuses the call if a pro is on the way or at work. */
export function refuseBegun(job: TimedJob): void {
  if (hasBegun(job)) fail(422, 'This job has already begun.');
}

/** Notes that new work replaces these bookings, or their whole plan. Ending them then costs no fee. */
export function markReplaced(
  store: Store,
  account: number,
  { from, plan_id }: { from: number[]; plan_id?: number | null | undefined },
): void {
  if (plan_id) store.update(plans, account, plan_id, { is_replaced: true });
  for (const id of from) store.update(bookings, account, id, { is_replaced: true });
}
