/*
 * Answers what a customer can choose before booking, and stores two choices of its own: whether to
 * look for new pros, and the account's names for services. Most routes about times and prices turn
 * the property and the service key into a subject, build a `Marketplace` from it and ask that for
 * pros, free starts or minimum prices. A job or plan that is being moved is first resolved to job
 * ids and handed along. A private pro's own offer takes another path, where the starts are worked
 * out from the jobs known to the account.
 */
import { z } from 'zod';
import type { BookingFormTemplate } from '../../src/booking/services/booking-form-template.ts';
import type { RequiredTeamService } from '../../src/booking/shared/service-option.ts';
import type { AvailableTimes, ProNotBookableReason } from '../../src/models/available-times.ts';
import type { ProFilterOption } from '../../src/models/pro-filter-option.ts';
import type { WaterfallSettings } from '../../src/pros/shared/pro-records.ts';
import { estimate } from '../booking/estimate.ts';
import { questionsFor } from '../booking/forms.ts';
import {
  clockAt,
  eachDay,
  Marketplace,
  minuteNowAt,
  ratingFilters,
  startTimes,
  steps,
  workOn,
  type Wish,
} from '../booking/marketplace.ts';
import { termsOf } from '../booking/offers.ts';
import { listPrice } from '../booking/prices.ts';
import { jobsToMove } from '../booking/replacing.ts';
import { requestedService, requestedSubject, type Subject } from '../booking/requested.ts';
import { body, fail, id, optionalText, text, type App } from '../http.ts';
import { existingPro } from '../jobs/assignment.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { switchSlot } from '../pros/lists.ts';
import { hasRoomOn } from '../pros/pros-to-ask.ts';
import { categoryId } from '../pros/requested.ts';
import { clock, day, query } from '../query.ts';
import { addresses } from '../records/address.ts';
import { minuteOf } from '../records/booking.ts';
import { jobs } from '../records/job.ts';
import type { Listing } from '../records/listing.ts';
import { frequencies, plans, plansAt } from '../records/plan.ts';
import { tierOf } from '../records/price.ts';
import { isInUse, isSlot, proPriorities } from '../records/pro-priority.ts';
import { findPro } from '../records/pro.ts';
import { ownServiceName, serviceNames } from '../records/service-name.ts';
import { serviceId, services, type Service } from '../records/service.ts';
import { find } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

// Serves the choices of the booking screens: pros, services, questions and times.

const frequency = z.enum(frequencies).default('once');

/** The job or plan that is about to be moved. It blocks no time. */
const moved = { reschedule_job_id: id.optional(), reschedule_plan_id: id.optional() };

/**
 * A search that gives only a property and days covers the whole day, all pros and a one-time
 * regular cleaning of one hour.
 */
const timesQuery = z.object({
  address_id: id,
  frequency,
  start_date: day,
  end_date: day,
  start_time: clock.default('00:00'),
  end_time: clock.default('23:59'),
  filter: text.default('all'),
  service_type_key: text.default('regular_cleaning.one_hour'),
  ...moved,
});

/**
 * The names contain brackets because the booking form's fields arrive in the query as they are;
 * the route gives them plain names.
 */
const estimateQuery = z.object({
  address_id: id,
  'booking[service_type_key]': text,
  'booking[start_date_no_earlier_than]': day,
  'booking[start_time_no_earlier_than]': clock,
  'booking[end_date_no_later_than]': day,
  'booking[end_time_no_later_than]': clock,
});

const proQuery = z.object({ homekeeper_id: id, service_type_key: text });

const property = '/api/v1/customer/addresses/:id{[0-9]+}';
const newPros = '/api/v1/customer/waterfall-settings';
const serviceList = '/api/v1/customer/required-team-services';

export default function (app: App): void {
  app.get('/api/v2/common/calendar/filters', (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const wish = query(c, z.object({ address_id: id, service_type_id: id.default(1) }));
    const address_id = find(session, addresses, wish.address_id).id;
    // Sorts by priority, with places that have none at the end. Two of those give Infinity -
    // Infinity, which is NaN and counts as false, so `position` decides between them. Places
    // without a pro, or whose pro isn't found, then drop out.
    const listed = session
      .at(address_id, proPriorities)
      .filter((place) => place.service_type_id === wish.service_type_id && isInUse(place))
      .sort((a, b) => (a.priority ?? Infinity) - (b.priority ?? Infinity) || a.position - b.position)
      .flatMap(({ homekeeper_id }) => (homekeeper_id && findPro(store, account.id, homekeeper_id)) || []);
    // The regular pro is the first listed one who also leads the team of a plan at this property.
    const regulars = plansAt(session, address_id).map((plan) => plan.team?.owner.id);
    const regular = listed.find((pro) => regulars.includes(pro.id));
    // The regular pro is preselected or, if there is none, the first rating filter. `prosOfFilter`
    // reads the texts `homekeeper:12` back, so both places must keep the same form.
    return c.json([
      ...ratingFilters.map(({ name, filter }, position): ProFilterOption => ({
        name,
        filter,
        private: false,
        default: !regular && !position,
      })),
      ...listed.map((pro): ProFilterOption => ({
        name: pro.name,
        filter: `homekeeper:${pro.id}`,
        private: pro.is_private,
        default: pro === regular,
      })),
    ]);
  });

  // Finding new pros is off for the account if it is off at all of its properties.
  app.get(newPros, (c) => {
    const session = signedIn(c);
    const { service_type_id } = query(c, z.object({ service_type_id: categoryId }));
    const off = session
      .list(proPriorities)
      .filter((place) => place.service_type_id === service_type_id && isSlot(place) && !isInUse(place));
    // Compares the number of slots switched off with the number of properties: 2 of 3 still means
    // `substitutes_on`, 3 of 3 means `never_use_vesk`. The check for zero is for accounts without
    // properties, where 0 would equal 0 and read as switched off.
    return c.json({
      key: off.length && off.length === session.properties.size ? 'never_use_vesk' : 'substitutes_on',
    } satisfies WaterfallSettings);
  });

  app.post(newPros, async (c) => {
    const session = signedIn(c);
    const setting = z.object({
      service_type_id: categoryId,
      key: z.enum(['substitutes_on', 'never_use_vesk']),
    });
    const { service_type_id, key } = await body(c, setting);
    // One transaction for all properties, as a change that stopped halfway would leave the account
    // with a mixed setting.
    session.store.transaction(() => {
      for (const address_id of session.properties) {
        switchSlot(
          session.store,
          session.account.id,
          { address_id, service_type_id },
          key === 'substitutes_on',
        );
      }
    });
    return c.json({ key } satisfies WaterfallSettings);
  });

  app.get(serviceList, (c) => {
    const session = signedIn(c);
    const wish = query(
      c,
      z.object({ address_id: id.optional(), service_type_id: id.optional(), homekeeper_id: id.optional() }),
    );
    const address_id = wish.address_id && find(session, addresses, wish.address_id).id;
    // Only checks that the pro exists; the list is the same for each pro.
    if (wish.homekeeper_id) existingPro(session.store, session.account.id, wish.homekeeper_id);
    // Without a wish, the category's id is compared with itself, which keeps all services.
    const offered = services.filter(({ category }) => category.id === (wish.service_type_id ?? category.id));
    return c.json(offered.map((service) => showService(session, service, address_id)));
  });

  app.post(`${serviceList}/:id{[0-9]+}/update`, async (c) => {
    const session = signedIn(c);
    // A new name counts for the whole account, so not every user may set it.
    session.only('owner', 'admin');
    const { name } = await body(c, z.object({ name: optionalText }));
    const service =
      services.find((one) => serviceId(one) === Number(c.req.param('id'))) ??
      fail(404, 'This service does not exist.');
    const account_id = session.account.id;
    // The service list is shared by all accounts, so the name is stored apart from it, under the
    // account and the service's key.
    session.store.put(serviceNames, account_id, { account_id, key: service.key, name: name?.trim() ?? '' });
    return c.json(showService(session, service));
  });

  app.get('/api/v1/customer/booking-form-templates', (c) => {
    // Called only to refuse visitors who aren't signed in, as the questions depend on the service
    // alone.
    signedIn(c);
    const service = requestedService(query(c, z.object({ service_type_key: text })).service_type_key);
    const inputs = questionsFor(service);
    // A service without questions gives an empty list and not a template with nothing to fill in.
    return c.json(
      (inputs.length ? [{ id: serviceId(service), inputs }] : []) satisfies BookingFormTemplate[],
    );
  });

  app.get('/api/v1/calendar/available-times-for-range', (c) => {
    const session = signedIn(c);
    const wish = query(c, timesQuery);
    // 92 days are the longest three months in a row, such as July to September: a search from
    // 2025-07-01 may end on 2025-10-01. Checked before the market is built, since each day adds
    // work.
    if (wish.end_date > addDays(wish.start_date, 92)) fail(422, 'Please search three months at most.');
    const subject = requestedSubject(session, wish.address_id, wish.service_type_key);
    const moving = movingIds(session, wish);
    const market = new Marketplace(session, { ...subject, frequency: wish.frequency, moving });
    const days = eachDay(wish.start_date, wish.end_date);
    // Both limits are included. The times have leading zeros, so comparing them as texts gives the
    // order of the clock.
    const times = startTimes.filter((time) => wish.start_time <= time && time <= wish.end_time);
    return c.json(market.freeTimes(prosOfFilter(session, market, wish.filter), days, times));
  });

  app.get('/api/v1/calendar/available-times-for-service', (c) => {
    const session = signedIn(c);
    const wish = query(
      c,
      z.object({ address_id: id, service_type_key: text, frequency, date: day, ...moved }),
    );
    const subject = requestedSubject(session, wish.address_id, wish.service_type_key);
    const moving = movingIds(session, wish);
    // Looks at one day and only at the pro whose service was requested, unlike the search over a
    // range, which takes a filter of pros.
    const times = timesOfOwnPro(session, { ...subject, frequency: wish.frequency, moving }, wish.date);
    return c.json({ available_times: [{ date: wish.date, times }] } satisfies AvailableTimes<string>);
  });

  app.get('/api/v1/customer/bookings/acceptance-probability-preview', (c) => {
    const session = signedIn(c);
    const wish = query(c, estimateQuery);
    return c.json(
      estimate(session, requestedSubject(session, wish.address_id, wish['booking[service_type_key]']), {
        start_date_no_earlier_than: wish['booking[start_date_no_earlier_than]'],
        start_time_no_earlier_than: wish['booking[start_time_no_earlier_than]'],
        end_date_no_later_than: wish['booking[end_date_no_later_than]'],
        end_time_no_later_than: wish['booking[end_time_no_later_than]'],
      }),
    );
  });

  app.get(`${property}/not-bookable-reason`, (c) => {
    const session = signedIn(c);
    const wish = query(c, proQuery);
    const subject = requestedSubject(session, c.req.param('id'), wish.service_type_key);
    return c.json(whyNotBookable(session, subject, wish.homekeeper_id));
  });

  app.get(`${property}/new-tier-service`, (c) => {
    const session = signedIn(c);
    const wish = query(c, proQuery);
    const subject = requestedSubject(session, c.req.param('id'), wish.service_type_key);
    const market = new Marketplace(session, subject);
    const pro = market.find(wish.homekeeper_id) ?? fail(422, 'This pro does not offer this service here.');
    // Must come before `tierOf`, which picks a tier from the service's prices.
    if (!subject.service.price) fail(422, 'This service has no price that can be changed.');
    // The tier follows from the minimum full price, while the amount sent is the result of
    // `minimumPrice`. The two come from different methods and shouldn't be swapped.
    const tier_id = tierOf(subject.service, market.minimumFullPrice(pro));
    return c.json({ tier_id, amount: market.minimumPrice(pro) });
  });
}

/** The jobs that the customer is moving, by id. */
function movingIds(
  session: Session,
  { reschedule_job_id, reschedule_plan_id }: { reschedule_job_id?: number; reschedule_plan_id?: number },
): number[] {
  // If a request names both a plan and a job, the plan wins. A plan stands for all the jobs that
  // would move with it, a job just for itself, and neither gives an empty list.
  if (reschedule_plan_id) {
    const plan = find(session, plans, reschedule_plan_id);
    return jobsToMove(session.store, session.account.id, plan).map(({ id }) => id);
  }
  return reschedule_job_id ? [find(session, jobs, reschedule_job_id).id] : [];
}

function showService(session: Session, service: Service, address_id?: number): RequiredTeamService {
  const { key, name, category } = service;
  // Finds the running plan for this service by the service's original name, not by the account's
  // own name for it. One-time and private plans don't count. Without a property, both the plan and
  // the price are sent as null.
  const plan = address_id
    ? plansAt(session, address_id).find(
        (plan) => plan.service_type === name && plan.plan_frequency !== 'once' && !plan.is_private,
      )
    : undefined;
  return {
    id: serviceId(service),
    key,
    name: ownServiceName(session, key),
    original_name: name,
    ...termsOf(service),
    service_type: category,
    duration_to_block_off: service.duration_in_minutes,
    price: address_id ? listPrice(session, address_id, service) : null,
    plan_id: plan?.id ?? null,
  };
}

function prosOfFilter({ store, account }: Session, market: Marketplace, filter: string): Listing[] {
  // For `homekeeper:12`, an unknown pro is an error, but a known one who isn't on this market
  // gives an empty list: the pro exists and merely has no times here.
  const named = /^homekeeper:(\d+)$/.exec(filter)?.[1];
  if (named) {
    const pro = market.find(existingPro(store, account.id, Number(named)).id);
    return pro ? [pro] : [];
  }
  const { least } =
    ratingFilters.find((one) => one.filter === filter) ?? fail(422, 'This choice of pros is not valid.');
  // The limit is included, so a pro rated exactly at `least` stays in.
  return market.pros.filter(({ rating }) => rating >= least);
}

/** The starts on one day for the pro who offers the service. For a private pro, only the account's jobs are known. */
function timesOfOwnPro(session: Session, wish: Subject & Wish, date: string): string[] {
  const { store, account } = session;
  const { homekeeper_id, service, property, moving } = wish;
  if (!homekeeper_id) fail(422, 'This service is not one of your own pros.');
  // A pro without room on that day has no starts at all, so this is settled before single times
  // are tried. The jobs being moved are passed on so that they don't use up the room they are
  // about to leave.
  if (!hasRoomOn(store, account.id, homekeeper_id, date, moving)) return [];
  // Without an offer of the pro's own, the market's rules and its fixed start times apply. With
  // one, the starts are worked out below.
  if (!wish.offer) {
    const market = new Marketplace(session, wish);
    const pro = prosOfFilter(session, market, `homekeeper:${homekeeper_id}`);
    return startTimes.filter((time) => market.crewAt(pro, date, time).length);
  }
  // Pairs of start and end, counted in the same minutes as the starts they are compared with.
  const taken = workOn(store, [account.id], homekeeper_id, { date, place: property, moving });
  const length = service.duration_in_minutes;
  const now = minuteNowAt(property);
  // Tries a start every 30 minutes from 07:00, such that the work ends by 21:00: two hours of work
  // can't start after 19:00. Work may touch other work but not overlap it. Next to a job from
  // 10:00 to 12:00, two hours can start at 08:00 or 12:00, but not at 08:30. Starts that have
  // passed at the property are left out.
  return steps(minuteOf(`${date}T07:00`), minuteOf(`${date}T21:00`) - length, 30)
    .filter((start) => start > now && !taken.some(([from, to]) => from < start + length && start < to))
    .map(clockAt);
}

/** Don't change "completely booked", "rate is set at a minimum" and "minimum of $": the application looks for them. */
function whyNotBookable(session: Session, subject: Subject, homekeeper_id: number): ProNotBookableReason {
  const { first_name } = existingPro(session.store, session.account.id, homekeeper_id);
  // The checks below run in a fixed order, first offer, then time, then price, and the first that
  // applies gives the reason. Later texts rely on the earlier checks having passed.
  const market = new Marketplace(session, subject);
  const pro = market.find(homekeeper_id);
  const reason = (text: string, request_eligible = true): ProNotBookableReason => ({
    text,
    not_bookable_reason: text,
    request_eligible,
  });
  // The one case in which a request to the pro is ruled out too; the other reasons keep the
  // default of true.
  if (!pro) return reason(`${first_name} does not offer this service at this property.`, false);

  const today = todayAt(subject.property);
  // The search starts tomorrow by the property's calendar, so a free time today doesn't count. It
  // stops at the first free start it finds.
  const hasTime = eachDay(addDays(today, 1), addDays(today, 29)).some((date) =>
    startTimes.some((time) => market.isFree(pro, date, time)),
  );
  if (!hasTime) return reason(`${first_name} is completely booked for the next four weeks.`);
  // The pro has free times and accepts the price, so what remains is that they don't suit this
  // service and frequency.
  if (market.takesPrice(pro))
    return reason(`${first_name} has no times that fit this service and frequency.`);
  // Prices are in cents: 120000 is shown as 1,200.
  const dollars = (market.minimumPrice(pro) / 100).toLocaleString('en-US');
  return reason(
    `${first_name}'s rate is set at a minimum of $${dollars} for this service, which is above your price.`,
  );
}
