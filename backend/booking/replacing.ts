import { present } from '../clock.ts';
import { fail } from '../http.ts';
import { isUnderWay } from '../jobs/views/parts.ts';
import { giveBack } from '../money/paying.ts';
import { bookings } from '../records/booking.ts';
import { hasPassed, isCancelled, jobOfBooking, timeJob, type Job } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';

/** The plan or the booking whose place new work takes. */
export interface Replaced {
  plan_id?: number | null | undefined;
  booking_id?: number | null | undefined;
}

/** For how many ms a cancellation counts as the first step of the move that follows it. */
const firstStep = 600_000;

const wasJustCancelled = ({ cancelled_at }: Job): boolean =>
  !!cancelled_at && present() - Date.parse(cancelled_at) < firstStep;

/** The jobs whose place new work takes: of a plan those to come, also where it was cancelled to make room for it. */
function movedJobs({ store, account: { id } }: Session, { plan_id, booking_id }: Replaced): Stored<Job>[] {
  if (!plan_id) return booking_id ? [jobOfBooking(store, id, booking_id)] : [];
  const cancelled_at = store.get(plans, id, plan_id)?.cancelled_at;
  return store
    .list(bookings, id)
    .filter((booking) => booking.plan_id === plan_id && !booking.is_replaced)
    .map((booking) => jobOfBooking(store, id, booking.id))
    .map((job) => timeJob(store, id, job))
    .filter((job) =>
      isCancelled(job) ? job.cancelled_at === cancelled_at : !hasPassed(job) && !isUnderWay(job),
    );
}

/** The ids of the bookings that are moved. */
export const movedBookings = (session: Session, replaced: Replaced = {}): number[] =>
  movedJobs(session, replaced).map(({ booking_id }) => booking_id);

/**
 * Notes that new work takes the place of the old. Two people may have the same job open: for the second one the call
 * ends here, or there would be two jobs afterwards. Moving costs no cancellation fee, also when the old work went first.
 */
export function replace(session: Session, replaced: Replaced): void {
  const {
    store,
    account: { id },
  } = session;
  const { plan_id, booking_id } = replaced;
  if (plan_id) {
    const plan = store.get(plans, id, plan_id);
    if (plan?.is_replaced && plan.state === 'cancelled') fail(422, 'This plan was already rescheduled.');
    store.update(plans, id, plan_id, { is_replaced: true });
  } else if (booking_id) {
    const isOver = isCancelled(jobOfBooking(store, id, booking_id));
    if (isOver && store.get(bookings, id, booking_id)?.is_replaced)
      fail(422, 'This job was already rescheduled.');
    store.update(bookings, id, booking_id, { is_replaced: true });
  }
  for (const job of movedJobs(session, replaced).filter(wasJustCancelled))
    giveBack(session, id, { purpose: 'cancellation_fee', job_id: job.id, to: 'card' });
}
