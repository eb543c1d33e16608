/*
 * Serves the calendar, the cards and the jobs of a property, and lets customers cancel work and
 * answer the times that pros propose. Handlers look their record up in the session, then run the
 * guards that may refuse, and only then hand over to the functions that change jobs, plans or
 * requests. `requestAt` does the lookup for the routes of availability requests, and `period`
 * turns the calendar's two optional dates into a list of days.
 */
import { DateTime } from 'luxon';
import { z } from 'zod';
import type { ContactData } from '../../src/models/job-pro.ts';
import { refuseMovedJob, refuseMovedPlan, refuseUnmoved } from '../booking/replacing.ts';
import { body, fail, id, type App, type Call } from '../http.ts';
import { keepOnePro } from '../jobs/assignment.ts';
import { cancelJob, cancelPlan, withdrawJob } from '../jobs/cancelling.ts';
import { acceptProposedTime, findProRequest } from '../jobs/pro-requests.ts';
import { addDays, isoDate, wallClock } from '../jobs/times.ts';
import { scopes, showCalendar } from '../jobs/views/calendar.ts';
import { showCards, showJobCards } from '../jobs/views/cards.ts';
import { showPros } from '../jobs/views/parts.ts';
import { showUpdatePage } from '../jobs/views/update-page.ts';
import { clock, day, flag, listOf, query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { isCancelled, isClosed, jobOfBooking, jobs, jobsAt, timeJob } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { proRequests, refuseBooked, withdrawProRequests } from '../records/pro-request.ts';
import { find } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const base = '/api/v1/customer';

/**
 * The brackets are part of the parameters' literal names, so these keys must be read with quotes.
 */
const calendarQuery = z.object({
  calendar_start_date: day.optional(),
  calendar_end_date: day.optional(),
  scope: z.enum(scopes).optional(),
  'filters[address_ids]': listOf(id).optional(),
  'filters[homekeeper_ids]': listOf(id).optional(),
});

const cancelQuery = z.object({ is_moved: flag.optional() });

/** How many minutes before the start the customer can first call a pro. */
const callingTime = 30;

export default function (app: App): void {
  app.get(`${base}/calendar-view`, (c) => {
    const session = signedIn(c);
    const wish = query(c, calendarQuery);
    return c.json(
      showCalendar(session, {
        dates: period(wish.calendar_start_date, wish.calendar_end_date),
        scope: wish.scope,
        address_ids: wish['filters[address_ids]'],
        homekeeper_ids: wish['filters[homekeeper_ids]'],
      }),
    );
  });

  app.get(`${base}/addresses/:id{[0-9]+}/cards/list`, (c) => {
    const session = signedIn(c);
    const address = find(session, addresses, c.req.param('id'));
    const { job_ids } = query(c, z.object({ job_ids: listOf(id).optional() }));
    // With `job_ids` the answer is limited to those jobs; without it, the property's cards are
    // shown.
    return c.json(job_ids ? showJobCards(session, address, job_ids) : showCards(session, address));
  });

  // Help with a job comes from its pros, so both answers list them.
  for (const topic of ['contact', 'help']) {
    app.get(`${base}/addresses/:id{[0-9]+}/cards/:card/${topic}`, (c) => {
      const session = signedIn(c);
      const { store, account } = session;
      // A card's id ends with the id of its job, so only the trailing digits count: a card ending
      // in "-42" leads to job 42. Without digits the lookup uses 0.
      const job = timeJob(store, account.id, find(session, jobs, /\d+$/.exec(c.req.param('card'))?.[0] ?? 0));
      if (job.address_id !== Number(c.req.param('id'))) fail(404, 'This record does not exist any more.');
      // The difference is positive before the start and negative after it. 45 minutes ahead gives
      // false, 30 gives true, and a job that began 10 minutes ago still gives true unless it is
      // closed.
      const mayCall = !isClosed(job) && job.start.diffNow().as('minutes') <= callingTime;
      const pros = showPros(session, sharesOf(store, account.id, job));
      return c.json({
        homekeepers: pros.map((pro) => ({ ...pro, show_contact_buttons: mayCall })),
      } satisfies ContactData);
    });
  }

  app.get(`${base}/addresses/:id{[0-9]+}/jobs`, (c) => {
    const session = signedIn(c);
    const address = find(session, addresses, c.req.param('id'));
    // `stringbool` reads the text "false" as false, whereas a plain coercion to boolean would make
    // it true.
    const wish = query(c, z.object({ date: day, assigned_with_some_homekeeper: z.stringbool().optional() }));
    // Cancelled jobs are left out. Jobs without a pro are dropped only if the flag is true; false
    // and a missing flag both keep them.
    const found = jobsAt(session, address.id)
      .filter((job) => job.date === wish.date && !isCancelled(job))
      .filter(
        (job) =>
          !wish.assigned_with_some_homekeeper || sharesOf(session.store, session.account.id, job).length,
      );
    return c.json(
      found.map(({ id, date, start_time, job_progress }) => ({ id, date, start_time, job_progress })),
    );
  });

  // The page has the job's id, because a job has at most one update with a page.
  app.get(`${base}/cleaning-updates/:id{[0-9]+}/page`, (c) => {
    const session = signedIn(c);
    const job = timeJob(session.store, session.account.id, find(session, jobs, c.req.param('id')));
    return c.json(showUpdatePage(session, job) ?? fail(404, 'This job needs nothing any more.'));
  });

  // The application sends "is_moved" to end work that other work has replaced.
  app.post(`${base}/bookings/:id{[0-9]+}/cancel`, (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const booking = find(session, bookings, c.req.param('id'));
    const { is_moved } = query(c, cancelQuery);
    // The two guards are opposites: with the flag, work that was not moved is refused, and without
    // it, work that was. Both must run before the job is ended, since the flag also decides
    // between withdrawing and cancelling.
    if (is_moved) refuseUnmoved(booking);
    else refuseMovedJob(session, booking);
    const end = is_moved ? withdrawJob : cancelJob;
    // The path names a booking, but ending works on jobs, so the booking's job is looked up first.
    end(c.var, account.id, { job_id: jobOfBooking(store, account.id, booking.id).id });
    return c.json({});
  });

  app.post(`${base}/plans/:id{[0-9]+}/cancel`, (c) => {
    const session = signedIn(c);
    const plan = find(session, plans, c.req.param('id'));
    // The same pair of guards as for bookings, but here both cases end in `cancelPlan`.
    if (query(c, cancelQuery).is_moved) refuseUnmoved(plan);
    else refuseMovedPlan(plan);
    cancelPlan(c.var, session.account.id, plan);
    return c.json({});
  });

  app.post(`${base}/cleanings/:id{[0-9]+}/mark-half-cleaning-as-ok`, (c) => {
    const session = signedIn(c);
    keepOnePro(c.var, session.account.id, find(session, jobs, c.req.param('id')).id);
    return c.json({});
  });

  // Shared by the three routes below. The property's parameter has a name of its own because `id`
  // is the request's.
  const request = `${base}/addresses/:property{[0-9]+}/availability-requests/:id{[0-9]+}`;

  app.delete(request, (c) => {
    const session = signedIn(c);
    const asked = requestAt(c, session);
    // Has to come before the withdrawal, so that a request which led to a booking is left alone.
    refuseBooked(asked);
    withdrawProRequests(session.store, session.account.id, [asked]);
    return c.body(null, 204);
  });

  app.put(`${request}/accept`, async (c) => {
    const session = signedIn(c);
    const start = await body(c, z.object({ date: day, time: clock }));
    const { id } = requestAt(c, session);
    // The id comes from the request found for this property; the body supplies only the date and
    // the time.
    const { booking } = acceptProposedTime(c.var, session.account.id, { id, ...start });
    return c.json({ booking_id: booking.id });
  });

  app.put(`${request}/reject`, (c) => {
    const session = signedIn(c);
    // Asks for the request in the status "countered", as there must be a proposed time to reject.
    // `requestAt` has checked the property before that.
    const proposal = findProRequest(session.store, session.account.id, requestAt(c, session).id, 'countered');
    session.store.update(proRequests, session.account.id, proposal.id, { status: 'rejected' });
    return c.json({});
  });
}

/** Not 404 for a wrong property: the application would take that for "already deleted". */
function requestAt(c: Call, session: Session) {
  const request = find(session, proRequests, c.req.param('id') ?? 0);
  if (request.address_id !== Number(c.req.param('property')))
    fail(422, 'This request belongs to another property.');
  return request;
}

/**
 * Returns each day from start to end, both included. Without dates it covers 30 days back to 90
 * days ahead, which makes 121 entries. If only `from` is sent, the end is still 90 days from
 * today, so a later start is refused.
 */
function period(from: string | undefined, to: string | undefined): string[] {
  const today = isoDate(DateTime.now());
  const start = from ?? addDays(today, -30);
  const length = wallClock(to ?? addDays(today, 90)).diff(wallClock(start), 'days').days;
  // Written as a negation so that NaN, the result of an invalid date, is refused too. A reversed
  // period has a negative length. The longest one allowed has a difference of 399 days, that is
  // 400 entries.
  if (!(length >= 0 && length < 400)) fail(422, 'This period is not valid.');
  // One more than the difference, because both ends count: from the 1st to the 3rd is a difference
  // of 2 and gives 3 days.
  return Array.from({ length: length + 1 }, (_, days) => addDays(start, days));
}
