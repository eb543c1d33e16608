/*
 * Takes customers' orders for cleanings and turns each checked body into a `Cart`, which `book`,
 * `request`, `askPro` or `moveJob` then carries out. New work goes through `order`, which opens a
 * transaction, settles the referral code and billing choice, and only then calls the route's
 * callback with a session. The callback builds its cart with `cartOf`, so a refusal there happens
 * inside the same transaction. The two reschedule routes skip `order` and pass `cartOf` the former
 * booking, so that its answers can carry over. The remaining two routes only look something up: a
 * plan's next job and whether a referral code is valid.
 */
import { z } from 'zod';
import type { CreatedRecord } from '../../src/booking/services/booking-payloads.ts';
import type { NextCleaning } from '../../src/models/next-cleaning.ts';
import { filledForm, readAnswers } from '../booking/forms.ts';
import { moveJob } from '../booking/moving.ts';
import { askPro, book, request, type Cart } from '../booking/orders.ts';
import { followTerms } from '../booking/prices.ts';
import { jobsToMove, refuseMovedJob } from '../booking/replacing.ts';
import { requestedSubject } from '../booking/requested.ts';
import { body, fail, id, optionalText, text, type App, type Call } from '../http.ts';
import type { Work } from '../jobs/new-jobs.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { acceptInvitation, inviterOf } from '../money/invitations.ts';
import { clock, day } from '../query.ts';
import { accounts } from '../records/account.ts';
import { bookingOf, bookings, windowOf, type Booking, type Start, type Window } from '../records/booking.ts';
import { findOpenJob, jobOfBooking } from '../records/job.ts';
import { comingJobsOf, frequencies, plans, type Frequency } from '../records/plan.ts';
import { proRequests } from '../records/pro-request.ts';
import { find } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import { platform } from '../store.ts';

// Books, requests and moves work. A refused request changes nothing.

const proIds = z.array(id).max(200).default([]);
const frequency = z.enum(frequencies);
/**
 * A window has no plain `date` field, and `isWindow` relies on that to tell it from a start.
 */
const window = z.object({
  start_date_no_earlier_than: day,
  start_time_no_earlier_than: clock,
  end_date_no_later_than: day,
  end_time_no_later_than: clock,
});
/**
 * At most seven starts, and an empty list passes. A start that names no pros gets an empty
 * `homekeeper_ids`.
 */
const starts = z.array(z.object({ date: day, time: clock, homekeeper_ids: proIds })).max(7);

/** The choice comes with the first booking: the settings refuse it until then. */
const billingChoice = z
  .object({ charge: z.object({ type: z.enum(['before_cleaning', 'after_cleaning']) }) })
  .optional();

/**
 * What every kind of order may carry. `keep_booking_ids` matters by its mere presence: an empty
 * list still counts as sent in `cartOf`, whereas a missing one does not.
 */
const extras = z.object({
  booking_form: filledForm.nullish(),
  backup_times_blocks: z.array(z.object({ date: day, start_time: clock })).default([]),
  hk_rating: optionalText,
  rating_options: z.object({ hk_rating: optionalText }).nullish(),
  referral_code: optionalText,
  reschedule_plan_id: id.nullish(),
  reschedule_booking_id: id.nullish(),
  keep_booking_ids: z.array(id).optional(),
});

const fixedJob = z.object({ service_type_key: text, preferred_start_date: day, preferred_start_time: clock });
const movedJob = extras.extend({ booking: fixedJob, homekeeper_ids: proIds });
/**
 * `booking` replaces the inherited field with a union that tries `fixedJob` first. A body holding
 * both a preferred start and a window is therefore read as a fixed start, and its window fields
 * are dropped.
 */
const newJob = movedJob.extend({
  billing: billingChoice,
  address_id: id,
  booking: z.union([fixedJob, window.extend({ service_type_key: text })]),
});

/**
 * Accepts starts but no window, because moving a plan goes straight to `book`.
 */
const movedPlan = extras.extend({ frequency, service_type_key: text, dates: starts });
/**
 * `dates` is either a list of starts or exactly one window. Left out, it becomes an empty list,
 * which `isWindow` treats as starts.
 */
const newPlan = movedPlan.extend({
  billing: billingChoice,
  address_id: id,
  dates: z.union([starts, z.tuple([window])]).default([]),
  is_quote: z.boolean().nullish(),
});

/**
 * The address is not part of the body, as it comes from the path. The limits allow 92 days with 48
 * blocks each, so 4,416 blocks at most.
 */
const proRequest = extras.extend({
  billing: billingChoice,
  homekeeper_id: id,
  service_type_key: text,
  frequency: frequency.nullish(),
  reschedule_request_id: id.nullish(),
  request_time_blocks: z
    .array(z.object({ date: day, times: z.array(z.object({ start_time: clock, end_time: clock })).max(48) }))
    .max(92),
});

/** The earlier names of the cleanings. */
const classicTypes: Record<string, string> = {
  'regular_cleaning.one_hour': 'vesk',
  'regular_cleaning.two_and_a_half_hours': 'plus',
  'regular_cleaning.four_hours': 'vesk_xl',
  'regular_cleaning.turnover_one_hour': 'turnover_vesk',
  'regular_cleaning.turnover_two_and_a_half_hours': 'turnover_plus',
  'regular_cleaning.turnover_four_hours': 'sturdy',
};

export default function (app: App): void {
  app.post('/api/v1/customer/bookings', async (c) => {
    const input = await body(c, newJob);
    const { booking, homekeeper_ids } = input;
    const { service_type_key } = booking;
    const work = order(c, input, (session) => {
      const cart = cartOf(session, { ...input, service_type_key, frequency: 'once' });
      // The field tells which member of the union was matched: a fixed start is booked, while a
      // window becomes a request. The chosen `homekeeper_ids` only travel with a fixed start.
      return 'preferred_start_date' in booking
        ? book(c.var, session, cart, [fixedStart(booking, homekeeper_ids)])
        : request(c.var, session, cart, windowOf(booking));
    });
    return c.json({ id: work.booking.id, booking_id: work.booking.id } satisfies CreatedRecord);
  });

  app.post('/api/v1/customer/plans', async (c) => {
    const input = await body(c, newPlan);
    const { dates, is_quote } = input;
    const work = order(c, input, (session) => {
      const cart = cartOf(session, input);
      // A quote takes precedence over any `dates` that were sent. Its window runs from tomorrow to
      // seven days from today at the property: on 10 March that is 11 March 08:00 to 17 March
      // 18:30.
      if (is_quote) return request(c.var, session, cart, nextWeek(cart));
      return isWindow(dates) ? request(c.var, session, cart, dates[0]) : book(c.var, session, cart, dates);
    });
    return c.json(planReply(work));
  });

  app.post('/api/v1/customer/bookings/:id{[0-9]+}/reschedule', async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const input = await body(c, movedJob);
    const former = find(session, bookings, c.req.param('id'));
    // Runs before the job is looked up and the cart is built, so its refusal comes ahead of
    // theirs.
    refuseMovedJob(session, former);
    const job = findOpenJob(store, account.id, jobOfBooking(store, account.id, former.id).id);
    const { service_type_key } = input.booking;
    // The address comes from the former booking because the body has no field for it. Passing
    // `former` as well lets `cartOf` reuse its answers.
    const cart = cartOf(
      session,
      { ...input, address_id: former.address_id, service_type_key, frequency: 'once' },
      former,
    );
    moveJob(c.var, session, job, cart, fixedStart(input.booking, input.homekeeper_ids));
    // The job is moved under its existing booking, so the reply repeats the id from the path.
    return c.json({ id: former.id, booking_id: former.id } satisfies CreatedRecord);
  });

  // A new plan replaces the old one, whose jobs end without a fee.
  app.post('/api/v1/customer/plans/:id{[0-9]+}/reschedule', async (c) => {
    const input = await body(c, movedPlan);
    const session = signedIn(c);
    const { store, account } = session;
    const plan = find(session, plans, c.req.param('id'));
    const coming = jobsToMove(store, account.id, plan);
    // The first job to be moved supplies the booking whose answers may be kept. With no coming
    // jobs there is no former booking, and the answers are read from the form.
    const [next] = coming;
    const cart = cartOf(
      session,
      { ...input, address_id: plan.address_id },
      next && bookingOf(store, account.id, next),
    );
    // Spread after the cart below, so these values win over what `cartOf` derived from the body.
    // The replaced plan is thus the one in the path, even if the body names another in
    // `reschedule_plan_id`.
    const moved = { isReschedule: true, replaced: { plan_id: plan.id }, moving: coming.map(({ id }) => id) };
    return c.json(planReply(book(c.var, session, { ...cart, ...moved }, input.dates)));
  });

  app.get('/api/v1/plans/:id{[0-9]+}/next-cleaning', (c) => {
    const session = signedIn(c);
    const [job] = comingJobsOf(session.store, session.account.id, find(session, plans, c.req.param('id')));
    // A plan without coming jobs is a normal answer here, sent as `null` rather than as an error.
    if (!job) return c.json(null);
    const { id, date, start_time, service_type_key } = job;
    // A key without an earlier name is sent unchanged, while `regular_cleaning.four_hours` goes
    // out as `vesk_xl`.
    return c.json({
      id,
      date,
      start_time,
      cleaning_service_type: classicTypes[service_type_key] ?? service_type_key,
    } satisfies NextCleaning);
  });

  app.post('/api/v2/customer/addresses/:id{[0-9]+}/availability-requests', async (c) => {
    const input = await body(c, proRequest);
    const { homekeeper_id, request_time_blocks, reschedule_request_id } = input;
    // The route pattern admits digits only, so this can't become `NaN`.
    const address_id = Number(c.req.param('id'));
    const asked = order(c, input, (session) => {
      const cart = cartOf(session, { ...input, address_id, frequency: input.frequency ?? 'once' });
      // Looked up through the session inside the transaction, so an id that `find` refuses stops
      // the request before `askPro` runs.
      const edited = reschedule_request_id ? find(session, proRequests, reschedule_request_id) : undefined;
      return askPro(c.var, session, { ...cart, edited }, homekeeper_id, request_time_blocks);
    });
    return c.json({ id: asked.id } satisfies CreatedRecord);
  });

  // Only tests the code. An unknown one gives `valid: false` here, while `order` refuses the whole
  // order with a 422 for it.
  app.post('/api/v1/customer/referral-code/check', async (c) => {
    const { store, account } = signedIn(c);
    const { referral_code } = await body(c, z.object({ referral_code: text }));
    return c.json({ valid: !!inviterOf(store, account, referral_code) });
  });
}

/** Places an order, after saving the billing choice and accepting the friend's code that came with it. */
function order<Result>(
  c: Call,
  { billing, referral_code }: Pick<z.output<typeof proRequest>, 'billing' | 'referral_code'>,
  place: (session: Session) => Result,
): Result {
  const { store } = c.var;
  return store.transaction(() => {
    const session = signedIn(c);
    // A missing, null or empty code skips this step. One without an inviter ends the order before
    // billing is touched or `place` is called.
    if (referral_code) {
      const inviter = inviterOf(store, session.account, referral_code);
      if (!inviter) fail(422, 'This referral code is not valid.');
      acceptInvitation(c.var, session.account.id, inviter.id);
    }
    if (!billing) return place(session);
    // The role is checked only when a billing choice was sent. Others can still place orders
    // through the return above, as long as they leave `billing` out.
    session.only('owner', 'admin');
    // Merges at the top level: a sent `charge` replaces the stored one whole, and other billing
    // fields stay as they are.
    store.update(accounts, platform, session.account.id, (account) => ({
      billing: { ...account.billing, ...billing },
    }));
    // The session is taken again after the update. `followTerms` needs the account from before and
    // from after the change, and `place` must work with the later one.
    const payer = signedIn(c);
    followTerms(store, session.account, payer.account);
    return place(payer);
  });
}

/**
 * What `cartOf` needs from every route. Where the body lacks one of the three added fields, the
 * route fills it in from the path, the former record or a fixed value.
 */
interface Sent extends z.output<typeof extras> {
  address_id: number;
  service_type_key: string;
  frequency: Frequency;
}

/** Work that is moved keeps its answers, unless new ones were sent or the service has changed. */
function cartOf(session: Session, sent: Sent, former?: Booking): Cart {
  const { frequency, booking_form, hk_rating } = sent;
  const subject = requestedSubject(session, sent.address_id, sent.service_type_key);
  // Checked here rather than in the schemas, because whether a service is single is known only
  // once the subject has been found.
  if (subject.service.is_single && frequency !== 'once')
    fail(422, 'This service can only be booked one time.');
  // Without a former booking the left side is undefined and matches no key, so new work reads the
  // form. A null form counts as not sent.
  const keepsAnswers = !booking_form && former?.service_type_key === subject.service.key;
  // `rating` prefers the top-level `hk_rating` over the one in `rating_options`, but `orAnyPro`
  // looks at the top-level one alone. `isReschedule` is true for a `reschedule_plan_id` of 5 on
  // its own, and false once `keep_booking_ids` is sent with it, even as an empty list.
  return {
    ...subject,
    frequency,
    answers: keepsAnswers ? former.answers : readAnswers(subject.service, booking_form),
    backup_times: sent.backup_times_blocks,
    rating: hk_rating ?? sent.rating_options?.hk_rating ?? undefined,
    orAnyPro: hk_rating === 'any_rating',
    // New work in place of other work costs as much as any new work. Only such work has `keeps`.
    isReschedule: !sent.keep_booking_ids && !!(sent.reschedule_plan_id ?? sent.reschedule_booking_id),
    replaced: { plan_id: sent.reschedule_plan_id, booking_id: sent.reschedule_booking_id },
    keeps: sent.keep_booking_ids,
  };
}

/**
 * An entry without `date` marks a window. `some` gives false for an empty list, so that passes as
 * a list of starts with nothing in it.
 */
const isWindow = (dates: Start[] | [Window]): dates is [Window] => dates.some((entry) => !('date' in entry));

const fixedStart = (job: z.output<typeof fixedJob>, homekeeper_ids: number[]): Start => ({
  date: job.preferred_start_date,
  time: job.preferred_start_time,
  homekeeper_ids,
});

/** The window of a request for quotes, in which pros choose the time. */
const nextWeek = ({ property }: Cart): Window => ({
  start_date_no_earlier_than: addDays(todayAt(property), 1),
  start_time_no_earlier_than: '08:00',
  end_date_no_later_than: addDays(todayAt(property), 7),
  end_time_no_later_than: '18:30',
});

/**
 * A booking outside a plan has a null `plan_id`. Turning it into undefined leaves `id` out of the
 * JSON, while `booking_id` is still sent.
 */
const planReply = ({ booking }: Work): CreatedRecord => ({
  id: booking.plan_id ?? undefined,
  booking_id: booking.id,
});
