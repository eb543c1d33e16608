/*
 * Registers bookings as a resource. `view` adds the price to the stored fields, and each function
 * in `includes` derives one related record from the booking and the session.
 */
import type { Booking } from '../../src/booking/services/booking.ts';
import type { App } from '../http.ts';
import { jobStatus } from '../jobs/views/job-detail.ts';
import { showService } from '../jobs/views/parts.ts';
import { addresses } from '../records/address.ts';
import { bookingNotes } from '../records/booking-note.ts';
import { bookings } from '../records/booking.ts';
import { jobOfBooking, timeJob } from '../records/job.ts';
import { quotedPrice } from '../records/job-pro.ts';
import { plans } from '../records/plan.ts';
import { resource } from '../resource.ts';

export default function (app: App): void {
  resource(app, '/api/v1/customer/bookings', {
    kind: bookings,
    // The price comes from the booking's job and is set after the spread, so it would win over a
    // stored field of that name.
    view: (booking, { store, account }) => ({
      ...booking,
      price: quotedPrice(store, account.id, jobOfBooking(store, account.id, booking.id)),
    }),
    includes: {
      current_job: ({ id, address_id }, { store, account }): Booking['current_job'] => {
        // `timeJob` comes first, since `jobStatus` must judge the job it returns.
        const job = timeJob(store, account.id, jobOfBooking(store, account.id, id));
        return { id: job.id, address_id, status: jobStatus(job), is_private: job.is_private };
      },
      service_type_details: ({ service_type_key }, session) => showService(session, service_type_key),
      booking_notes: ({ id }, { store, account }) => store.where(bookingNotes, account.id, 'booking_id', id),
      address: ({ address_id }, session) => session.get(addresses, address_id),
      // A booking outside a plan yields null without a lookup.
      plan: ({ plan_id }, session) => (plan_id ? session.get(plans, plan_id) : null),
    },
  });
}
