/*
 * Reads and changes the data around a single booking: its details, custom fields, events, form
 * answers, notes, search notifications, quotes and assigned pro. Most routes start from a booking
 * id, while the rules about time and pros need the job behind it, and jobOf makes that step.
 * Assignments are made in the jobs modules by replacePros and acceptBid, which get the id of the
 * job. The routes that call them answer with the booking id again, since that is what the client
 * works with.
 */
import { z } from 'zod';
import type { CustomerBookingFormAnswer } from '../../src/models/customer-booking-form-answer.ts';
import type { CustomerDataEvent } from '../../src/models/customer-data-event.ts';
import { mergeCustomValues, showCustomValues } from '../custom-values.ts';
import { body, customFields, fail, id, text, type App } from '../http.ts';
import { replacePros } from '../jobs/assignment.ts';
import { acceptBid } from '../jobs/bids.ts';
import { showBookingDetails } from '../jobs/views/booking-details.ts';
import { showJobDetail, showPayment } from '../jobs/views/job-detail.ts';
import { quotesOf, showQuote } from '../jobs/views/parts.ts';
import { showNotifications } from '../jobs/views/search-history.ts';
import { clock, day, listOf, query } from '../query.ts';
import { bookingNotes } from '../records/booking-note.ts';
import { bookings } from '../records/booking.ts';
import { jobOfBooking, jobs, timeJob } from '../records/job.ts';
import { proRequests } from '../records/pro-request.ts';
import { proOfTeam } from '../records/pro.ts';
import { searchSteps } from '../records/search-step.ts';
import { find, resource, send } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const base = '/api/v1/customer';

/**
 * The name with brackets is one flat query key, not a nested object, so it has to be quoted here
 * and renamed when it is read.
 */
const answersQuery = z.object({
  booking_id: id.optional(),
  'filters[availability_request_ids]': listOf(id).default([]),
});

/** Serves one job for the schedule, the job page and the job history, and changes who does it. */
export default function (app: App): void {
  app.get(`${base}/booking-details/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    return c.json(showBookingDetails(session, find(session, bookings, c.req.param('id'))));
  });

  app.put(`${base}/bookings/:id{[0-9]+}`, async (c) => {
    const session = signedIn(c);
    const sent = await body(c, z.object({ custom_fields: customFields }));
    const booking = find(session, bookings, c.req.param('id'));
    // The sent values are combined with the stored ones, and the result then replaces the whole
    // custom_fields value in the update below.
    const custom_fields = mergeCustomValues(session, 'Booking', booking.custom_fields, sent.custom_fields);
    session.store.update(bookings, session.account.id, booking.id, { custom_fields });
    // Built from the merged values, because booking was read before the update and still holds the
    // old ones.
    return c.json({ id: booking.id, custom_fields: showCustomValues(session, 'Booking', { custom_fields }) });
  });

  app.get('/api/v1/me/jobs/cards/:id{[0-9]+}', (c) => {
    const session = signedIn(c);
    // The stored job passes through timeJob first, as showJobDetail and showPayment work on its
    // result.
    const job = timeJob(session.store, session.account.id, find(session, jobs, c.req.param('id')));
    return send(c, session, job, {
      view: (job) => showJobDetail(session, job),
      includes: { payment: (job) => showPayment(session, job) },
    });
  });

  app.get(`${base}/customer-data-events`, (c) => {
    const session = signedIn(c);
    const booking = find(session, bookings, query(c, z.object({ booking_id: id })).booking_id);
    // The time of cancellation is kept on the job, while the time of creation is on the booking,
    // so both records are needed for the two events.
    const { cancelled_at } = jobOf(session, booking.id);
    const event = (name: string, text: string, happened_at: string): CustomerDataEvent => ({
      event: { name: `zolentra_service.booking.${name}` },
      text,
      happened_at,
    });
    // A named booker comes first, then automatic booking for a free time. With neither, the text
    // is just 'Booked'.
    const how = booking.booked_by ? ` by ${booking.booked_by}` : booking.free_time ? ' automatically' : '';
    // The list has one event, or two if cancelled_at is set. The creation event comes first in
    // either case.
    return c.json([
      event('created', `Booked${how}`, booking.created_at),
      ...(cancelled_at ? [event('cancelled', 'Cancelled', cancelled_at)] : []),
    ]);
  });

  app.get(`${base}/customer-booking-form-answers`, (c) => {
    const session = signedIn(c);
    // The two sources treat an unknown id differently. The booking goes through find, which stops
    // the request, while a request that get does not return simply adds no answers. With neither
    // parameter the answer is an empty list.
    const { booking_id, 'filters[availability_request_ids]': requests } = query(c, answersQuery);
    return c.json([
      ...(booking_id ? find(session, bookings, booking_id).answers : []),
      ...requests.flatMap((request) => session.get(proRequests, request)?.answers ?? []),
    ] satisfies CustomerBookingFormAnswer[]);
  });

  resource(app, `${base}/booking-notes`, {
    kind: bookingNotes,
    fields: z.object({
      booking_id: id,
      type: z.literal('text'),
      text: text.min(1, 'Please enter a note.'),
    }),
    // The address is copied from the booking and not accepted from the client, so a note cannot
    // point to a different property than its booking. The lookup also stops a note for a booking
    // that the session cannot find.
    create: (note, session) => ({
      ...note,
      address_id: find(session, bookings, note.booking_id).address_id,
      media_url: null,
    }),
    // Passes on the text alone, so an edit cannot move a note to another booking or change its
    // type.
    update: ({ text }) => ({ text }),
    parameters: ['booking_id'],
  });

  app.get(`${base}/waterfall-notification-histories/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    return c.json(showNotifications(session, find(session, searchSteps, c.req.param('id'))));
  });

  app.post(`${base}/bookings/:id{[0-9]+}/replace-team`, async (c) => {
    const session = signedIn(c);
    const { team_id } = await body(c, z.object({ team_id: id }));
    const job = jobOf(session, c.req.param('id'));
    // The client names a team, but the assignment needs the pro, so the team id is translated
    // first. If no pro is found, the request ends before anything is replaced.
    const pro =
      proOfTeam(session.store, session.account.id, team_id) ?? fail(422, 'This pro does not exist any more.');
    replacePros(c.var, session.account.id, { job_id: job.id, homekeeper_id: pro.id });
    return c.json({ booking_id: job.booking_id });
  });

  app.get(`${base}/bookings/:id{[0-9]+}/homekeeper-bids`, (c) => {
    const session = signedIn(c);
    const job = jobOf(session, c.req.param('id'));
    // A declined quote is always over. One accepted by both sides is over only while the job has a
    // search, so on a job without one it stays in the list. A quote without a chosen time has no
    // status and stays too.
    const isOver = (status?: string) =>
      status === 'declined_by_homekeeper' || (job.search && status === 'accepted_by_both');
    const quotes = quotesOf(session, job).filter(({ chosen }) => !isOver(chosen?.status));
    return c.json(quotes.map(showQuote));
  });

  app.post(`${base}/bookings/:id{[0-9]+}/accept-potential-homekeeper`, async (c) => {
    const session = signedIn(c);
    const choice = await body(
      c,
      z.object({ homekeeper_id: id, date: day, time: clock, amount: z.number().nullish() }),
    );
    const job = jobOf(session, c.req.param('id'));
    // The job id comes from the booking in the path, and the date, time and amount from the body.
    // The amount may be null or absent and is passed on like that.
    acceptBid(c.var, session.account.id, { job_id: job.id, ...choice });
    return c.json({ booking_id: job.booking_id });
  });
}

/**
 * Finds the job for a booking id from a path or a record. The lookup through the session comes
 * first, so jobOfBooking only runs for a booking this session may find. The result has passed
 * through timeJob, which callers rely on.
 */
function jobOf(session: Session, booking: string | number) {
  const { store, account } = session;
  return timeJob(store, account.id, jobOfBooking(store, account.id, find(session, bookings, booking).id));
}
