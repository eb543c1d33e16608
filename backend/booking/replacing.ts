import { fail } from '../http.ts';
import { bookings } from '../records/booking.ts';
import { isCancelled, jobOfBooking } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import type { Session } from '../session.ts';

/** The plan or the booking whose place new work takes. */
export interface Replaced {
  plan_id?: number | null | undefined;
  booking_id?: number | null | undefined;
}

/**
 * Notes that new work takes the place of the old. Two people may have the same job open: for the second one the call
 * ends here, or there would be two jobs afterwards.
 */
export function replace({ store, account: { id } }: Session, { plan_id, booking_id }: Replaced): void {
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
}
