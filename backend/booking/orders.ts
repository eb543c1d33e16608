import { fail, type BackEnd } from '../http.ts';
import { existingPro } from '../jobs/assignment.ts';
import { withdrawJob } from '../jobs/cancelling.ts';
import { planKept, replaceOldWork } from '../jobs/handing-over.ts';
import type { Order, Work } from '../jobs/new-jobs.ts';
import { createPlan, later, startsNeeded } from '../jobs/new-plans.ts';
import { notifyOfPro } from '../jobs/notifying.ts';
import { chargeAhead } from '../jobs/payment.ts';
import { requestPro } from '../jobs/pro-requests.ts';
import { hasLostPro } from '../jobs/search.ts';
import { todayAt } from '../jobs/times.ts';
import { requireCard } from '../money/charging.ts';
import { giveBack } from '../money/paying.ts';
import { accounts, fullName } from '../records/account.ts';
import { bookingOf, minuteOf, type Booking, type Start, type Window } from '../records/booking.ts';
import type { FormAnswer } from '../records/form-answer.ts';
import { sharesOf } from '../records/job-pro.ts';
import { isPast, jobOfBooking, lostJobsAt, type Job } from '../records/job.ts';
import { plans, type Frequency } from '../records/plan.ts';
import { refuseBooked, withdrawProRequests, type ProRequest } from '../records/pro-request.ts';
import { refuseBlocked } from '../records/pro.ts';
import { findService } from '../records/service.ts';
import type { Session } from '../session.ts';
import { platform, type Stored } from '../store.ts';
import { questionsFor } from './forms.ts';
import { clockAt, Marketplace, minuteNowAt, ratingFilters, steps, type Wish } from './marketplace.ts';
import { Turnovers } from '../stays/turnovers.ts';
import { listPrice, pricesOf, type Prices } from './prices.ts';
import { markReplaced, movedJobs, type Replaced } from './replacing.ts';
import { spanOf, type Subject } from './requested.ts';

/** The refusal if a pro asks for more than the property's price. The application recognises it by this text. */
const ratesMessage = 'Rates are not up to date, please try again in some seconds';

/** The order that the customer has put together. */
export interface Cart extends Subject, Wish {
  frequency: Frequency;
  answers: FormAnswer[];
  backup_times?: Booking['backup_times'];
  /** The rating that a pro needs if the customer has chosen no pro for a time. */
  rating?: string | undefined;
  /** Whether any other pro may come if the named ones can't. */
  orAnyPro?: boolean;
  isReschedule?: boolean;
  replaced?: Replaced;
  /** The bookings of the same kind and day that the customer keeps beside the new one. */
  keeps?: number[];
  /** The edited pro request. A new request takes its place, and is to replace the same old work. */
  edited?: Stored<ProRequest> | undefined;
}

/** Books a job, or a plan with its jobs, at fixed times. Returns the first job. */
export function book(backEnd: BackEnd, session: Session, cart: Cart, wanted: Start[]): Work {
  const { frequency } = cart;
  if (new Set(wanted.map(({ date, time }) => date + time)).size < wanted.length) {
    fail(422, 'Please choose different times.');
  }
  return session.store.transaction(() => {
    const work = placeWork(backEnd, session, cart, (moved) => {
      const { starts, prices } = staff(session, cart, wanted, moved);
      const order = orderOf(session, cart, prices);
      return createPlan(backEnd, session.account.id, order, { frequency, starts });
    });
    // Charges last: money returned for the old work can pay for the new.
    chargeAhead(backEnd, session.account.id, work.job, {});
    return work;
  });
}

/** Decides which pros come at each time, and at what price. `moved` are the bookings that the new work replaces. */
export function staff(
  session: Session,
  cart: Cart,
  wanted: Start[],
  moved: number[] = [],
): { starts: Start[]; prices: Prices } {
  const { store, account } = session;
  const named = wanted.map((start) => ({
    ...start,
    homekeeper_ids: cart.homekeeper_id ? [cart.homekeeper_id] : start.homekeeper_ids,
  }));
  const pros = named.flatMap((start) => start.homekeeper_ids).map((id) => existingPro(store, account.id, id));
  const own = pros.find((pro) => pro.is_private);
  if (own) {
    if (pros.some(({ id }) => id !== own.id)) fail(422, 'Please choose one pro.');
    // New work of a private pro may lie in the past: it is then only recorded. A moved job may not.
    const now = minuteNowAt(cart.property);
    if (cart.moving && wanted.some(({ date, time }) => minuteOf(`${date}T${time}`) <= now)) refusePassed();
    const starts = named.map((start) => ({ ...start, homekeeper_ids: [own.id] }));
    return { starts, prices: pricesOfOthers(session, cart) };
  }
  const moving = cart.moving ?? moved.map((id) => jobOfBooking(store, account.id, id).id);
  const market = new Marketplace(session, { ...cart, moving });
  const starts = named.map((start) => ({ ...start, homekeeper_ids: chooseCrew(market, cart, start) }));
  requireCard(session.store, session.account.id, cart.property.id);
  return { starts, prices: platformPrices(session, cart) };
}

const refusePassed = () => fail(422, 'This time has passed. Please choose another one.');

function chooseCrew(market: Marketplace, cart: Cart, { date, time, homekeeper_ids }: Start): number[] {
  if (market.isPast(date, time)) refusePassed();
  const least = ratingFilters.find(({ ratings }) => ratings.includes(cart.rating ?? ''))?.least ?? 0;
  const wanted = homekeeper_ids.length
    ? [...new Set(homekeeper_ids)].flatMap((id) => market.find(id) ?? [])
    : market.pros.filter(({ rating }) => rating >= least);
  for (const pros of cart.orAnyPro ? [wanted, market.pros] : [wanted]) {
    const crew = market.crewAt(pros, date, time);
    if (crew.length) return crew.slice(0, market.needed);
  }
  const wantsMore = wanted.some((pro) => !market.takesPrice(pro) && market.isFree(pro, date, time));
  return fail(
    422,
    wantsMore ? ratesMessage : 'This time is not available any more. Please choose another one.',
  );
}

/** Offers a job, or each job of a plan, to the property's pros. Nothing is charged until a pro takes the job. */
export function request(backEnd: BackEnd, session: Session, cart: Cart, window: Window): Work {
  const { property, frequency } = cart;
  if (spanOf(window)[1] <= minuteNowAt(property)) refusePassed();
  requireCard(session.store, session.account.id, cart.property.id);
  // A request has only one window, so further visits are spread over the week.
  const visits = startsNeeded(frequency);
  const first = betweenGuests(session, cart)(window);
  const starts = Array.from({ length: visits }, (_, visit) => later(first, visit * Math.floor(7 / visits)));
  const order = orderOf(session, cart, platformPrices(session, cart));
  const { store, account } = session;
  return store.transaction(() => {
    const work = placeWork(backEnd, session, cart, (moved) => {
      // Returns the money first: it can pay a pro who gets the new work at once.
      for (const id of moved)
        giveBack(backEnd, account.id, { purpose: 'job', job_id: jobOfBooking(store, account.id, id).id });
      return createPlan(backEnd, account.id, order, { frequency, starts });
    });
    // Notifies the customer if the new work already has a pro and replaces a job that had lost its pro. The search
    // could not do so: the new work was not linked to the old job yet.
    if (sharesOf(store, account.id, work.job).length && hasLostPro(store, account.id, work.job))
      notifyOfPro(backEnd, account.id, work.job);
    return work;
  });
}

/** If a single job falls on a day when guests leave or arrive, its window shrinks to the time between them. */
function betweenGuests({ store, account }: Session, { property, service, frequency }: Cart) {
  const turnovers = new Turnovers(store, account.id, property);
  return (window: Window) => (frequency === 'once' ? turnovers.betweenGuests(window, service.key) : window);
}

interface OfferedDay {
  date: string;
  times: { start_time: string; end_time: string }[];
}

/** Asks one pro to come within one of the ranges. The pro's rate is no obstacle, because they may say no. */
export function askPro(
  backEnd: BackEnd,
  session: Session,
  cart: Cart,
  proId: number,
  days: OfferedDay[],
): Stored<ProRequest> {
  const { store, account } = session;
  const { property, service, frequency, edited, keeps = edited?.keeps } = cart;
  const pro = existingPro(store, account.id, proId);
  refuseBlocked(store, account.id, pro);
  if (cart.homekeeper_id && cart.homekeeper_id !== pro.id) fail(422, 'This pro does not offer this service.');

  const now = minuteNowAt(property);
  const free = betweenGuests(session, cart);
  const request_times = days
    .map(({ date, times }) => {
      const starts = times.flatMap(({ start_time, end_time }) => {
        const range = free({
          start_date_no_earlier_than: date,
          start_time_no_earlier_than: start_time,
          end_date_no_later_than: date,
          end_time_no_later_than: end_time,
        });
        const [from, until] = spanOf(range);
        const [first, last] = [from, until - service.duration_in_minutes];
        if (last < first) fail(422, 'One or more time ranges cannot fit the length of the job.');
        return steps(first, last, 30);
      });
      return { date, times: [...new Set(starts.filter((start) => start > now).map(clockAt))].sort() };
    })
    .filter(({ times }) => times.length);

  if (!pro.is_private) requireCard(session.store, session.account.id, cart.property.id);
  const prices = pro.is_private ? pricesOfOthers(session, cart) : platformPrices(session, cart);
  // Keeps the edited request's answers if the service has no questions, because then no form lets the customer change
  // them.
  const keepsAnswers = edited?.service_type_key === service.key && !questionsFor(service).length;
  return placeOrder(session, cart, (moved) => {
    if (edited) {
      refuseBooked(edited);
      withdrawProRequests(store, account.id, [edited]);
    }
    const from = moved.map(({ booking_id }) => booking_id);
    const [job] = moved;
    // If the customer moves an open job request, the request ends now: otherwise another pro could take the day that is
    // given up. The request stays until the asked pro says yes if a new job is to replace it, or if auto-schedule booked
    // it: the next guests need somebody in any case.
    const isOpen = job?.requested_until && moved.length === 1;
    if (isOpen && !keeps && !bookingOf(store, account.id, job).free_time) {
      markReplaced(store, account.id, { from });
      withdrawJob(backEnd, account.id, { job_id: job.id });
    }
    return requestPro(backEnd, account.id, {
      address_id: property.id,
      service_type_key: service.key,
      homekeeper_id: pro.id,
      frequency,
      request_times,
      ...prices,
      answers: keepsAnswers ? edited.answers : cart.answers,
      keeps,
      // The old work stays until the pro says yes.
      replaces: (edited?.replaces ?? from).filter((id) => !keeps?.includes(id)),
      replaced_plan_id: edited?.replaced_plan_id ?? recurringPlan(session, cart),
      booked_by: fullName(session.user),
    });
  });
}

/** The plan that is moved as a whole. Undefined for the plan of single jobs: jobs added to it meanwhile must stay. */
function recurringPlan({ store, account }: Session, { replaced }: Cart): number | undefined {
  const plan = replaced?.plan_id ? store.get(plans, account.id, replaced.plan_id) : undefined;
  return plan?.plan_frequency === 'once' ? undefined : plan?.id;
}

const platformPrices = (session: Session, cart: Cart): Prices =>
  pricesOf(session, { ...cart, isSubstitute: isSubstitute(session, cart) });

/** Whether the work replaces a job that has lost a pro: the moved job, or one of the same kind that is due today. */
function isSubstitute(session: Session, { property, service, moving = [], replaced }: Cart): boolean {
  const today = todayAt(property);
  return lostJobsAt(session.store, session.account.id, property.id).some(
    (job) =>
      moving.includes(job.id) ||
      job.booking_id === replaced?.booking_id ||
      (job.date === today && findService(job.service_type_key).category === service.category),
  );
}

/** What other pros would cost in place of a private pro, who has their own rate. */
const pricesOfOthers = (session: Session, { property, service, offer }: Cart): Prices => ({
  price: listPrice(session, property.id, service) ?? offer?.price ?? null,
  same_day_price: null,
});

const orderOf = (session: Session, cart: Cart, prices: Prices): Order => ({
  address_id: cart.property.id,
  service_type_key: cart.service.key,
  plan_id: planKept(session.store, session.account.id, {
    booking_id: cart.replaced?.booking_id,
    address_id: cart.property.id,
    service_type_key: cart.service.key,
    keeps: cart.keeps,
  }),
  ...prices,
  answers: cart.answers,
  keeps: cart.keeps,
  backup_times: cart.backup_times ?? [],
  booked_by: fullName(session.user),
});

/** Calls `work` with the jobs that the order moves. Refuses the order if they can't be moved. */
function placeOrder<Result>(
  session: Session,
  { replaced = {} }: Cart,
  work: (moved: Stored<Job>[]) => Result,
): Result {
  const { store, account } = session;
  return store.transaction(() => {
    const moved = movedJobs(session, replaced);
    store.update(accounts, platform, account.id, { first_booking: false });
    return work(moved);
  });
}

function placeWork(
  backEnd: BackEnd,
  session: Session,
  cart: Cart,
  work: (moved: number[]) => [Work, ...Work[]],
): Work {
  return placeOrder(session, cart, (moved) => {
    const from = moved.map(({ booking_id }) => booking_id);
    markReplaced(session.store, session.account.id, { from, plan_id: cart.replaced?.plan_id });
    const to = work(from);
    const { address_id, date, start_time: time, requested_until } = to[0].job;
    // Past work is already done, by a private pro.
    const isSettled =
      !requested_until && isPast(session.store, session.account.id, { address_id, date, time });
    replaceOldWork(backEnd, session.account.id, { from, to, plan_id: cart.replaced?.plan_id, isSettled });
    return to[0];
  });
}
