import { fail } from '../http.ts';
import { isUnderWay } from '../jobs/views/parts.ts';
import { giveBack } from '../money/paying.ts';
import { bookings, type Booking } from '../records/booking.ts';
import {
  findOpenJob,
  hasPassed,
  isCancelled,
  jobOfBooking,
  timeJob,
  type Job,
  type TimedJob,
} from '../records/job.ts';
import { plans, type Plan } from '../records/plan.ts';
import { find } from '../resource.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';

/** The plan or the booking whose place new work takes. */
export interface Replaced {
  plan_id?: number | null | undefined;
  booking_id?: number | null | undefined;
}

/** Ends the call for whoever still sees a plan that was moved meanwhile: on an older page, or as the second of two people. */
export function refuseMovedPlan({ state, is_replaced }: Plan): void {
  if (state === 'cancelled' && is_replaced) fail(422, 'This plan was already rescheduled.');
}

/** The same for a job, also for one that was moved with its plan. */
export function refuseMovedJob({ store, account }: Session, booking: Stored<Booking>): void {
  if (booking.is_replaced && isCancelled(jobOfBooking(store, account.id, booking.id)))
    fail(422, 'This job was already rescheduled.');
}

/** The jobs whose place new work takes. Other cancelled work is refused. */
function movedJobs(session: Session, { plan_id, booking_id }: Replaced): Stored<Job>[] {
  if (plan_id) return movedJobsOf(session, find(session, plans, plan_id));
  if (!booking_id) return [];
  const { store, account } = session;
  const booking = find(session, bookings, booking_id);
  refuseMovedJob(session, booking);
  const job = jobOfBooking(store, account.id, booking.id);
  if (booking.makes_room) return [job];
  const open = findOpenJob(store, account.id, job.id);
  refuseBegun(open);
  return [open];
}

/** Ends the call where a pro is on the way or at work. Who did not get in, or was sent away, has left again. */
export function refuseBegun(job: TimedJob): void {
  if (isUnderWay(job) && job.job_progress !== 'having_issues') fail(422, 'This job has already begun.');
}

/** Those to come, also where they were cancelled to make room. */
function movedJobsOf({ store, account }: Session, plan: Stored<Plan>): Stored<Job>[] {
  refuseMovedPlan(plan);
  if (plan.state === 'cancelled' && !plan.makes_room) fail(422, 'This plan was cancelled.');
  return store.where(bookings, account.id, 'plan_id', plan.id).flatMap((booking) => {
    const job = timeJob(store, account.id, jobOfBooking(store, account.id, booking.id));
    const isMoved = isCancelled(job)
      ? job.cancelled_at === plan.cancelled_at && !booking.is_replaced
      : !hasPassed(job) && !isUnderWay(job);
    return isMoved ? job : [];
  });
}

/**
 * Notes that new work takes the place of the old, and gives the bookings that are moved. Moving costs no cancellation
 * fee, also when the old work went first.
 */
export function replace(session: Session, replaced: Replaced): number[] {
  const { store, account } = session;
  const moved = movedJobs(session, replaced);
  if (replaced.plan_id) store.update(plans, account.id, replaced.plan_id, { is_replaced: true });
  for (const job of moved) {
    store.update(bookings, account.id, job.booking_id, { is_replaced: true });
    if (isCancelled(job))
      giveBack(session, account.id, { purpose: 'cancellation_fee', job_id: job.id, to: 'card' });
  }
  return moved.map(({ booking_id }) => booking_id);
}
