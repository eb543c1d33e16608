/*
 * Turns stored services, shares, moments, quotes and requests into the shapes that the application
 * reads. Most of the logic concerns quotes: `quotesOf` joins each bid with its pro, drops offers
 * that can't be taken any more and works out what the other pros of a team would cost. `showQuote`
 * accepts only such a prepared quote, since it needs the pro and that extra price. The remaining
 * functions each convert one kind of record and don't depend on an order of calls.
 */
import { DateTime } from 'luxon';
import type { ActivityTimeline, ActivityTimelineItem } from '../../../src/models/activity-timeline.ts';
import type { AvailabilityRequest, RequestedDay } from '../../../src/models/availability-request.ts';
import type { HomekeeperBid, OfferedTime } from '../../../src/models/homekeeper-bid.ts';
import type { JobPro as ShownPro } from '../../../src/models/job-pro.ts';
import type { ServiceTypeDetails } from '../../../src/models/service-type-details.ts';
import { nowInMs } from '../../clock.ts';
import { addresses } from '../../records/address.ts';
import { bidsOf, openOffers, type Bid, type Offer } from '../../records/bid.ts';
import { jobPros, quotedPrice, sharesOf, type JobPro } from '../../records/job-pro.ts';
import { hasPassed, isClosed, isUnderWay, type TimedJob } from '../../records/job.ts';
import { moments } from '../../records/moment.ts';
import type { ProRequest } from '../../records/pro-request.ts';
import { findPro, phoneNumbersOf } from '../../records/pro.ts';
import { findService, serviceId } from '../../records/service.ts';
import { ownServiceName } from '../../records/service-name.ts';
import type { Session } from '../../session.ts';
import type { Store, Stored } from '../../store.ts';
import { todayAt } from '../times.ts';

// What calendar, cards, booking details and job detail have in common, so that they agree.

export function showService(session: Session, key: string) {
  const service = findService(key);
  const { name, duration_in_minutes, category } = service;
  // `name` is the one to display and may be the account's own wording, while `original_name` keeps
  // the service's general name.
  return {
    id: serviceId(service),
    key,
    name: ownServiceName(session, key),
    original_name: name,
    description: category.name,
    duration_in_minutes,
    icon_url: category.icon_url,
    service_category: category,
  } satisfies ServiceTypeDetails;
}

/** The pros of these shares. */
export const showPros = ({ store, account }: Session, shares: Stored<JobPro>[]): ShownPro[] =>
  shares.flatMap((share): ShownPro[] => {
    const pro = findPro(store, account.id, share.homekeeper_id);
    // A share whose pro can't be found is skipped, so the result can be shorter than `shares`.
    // Match the two by `homekeeper_job_id`, never by position.
    if (!pro) return [];
    const { id, name, first_name, last_name, main_team_id } = pro;
    const numbers = phoneNumbersOf(pro);
    return [
      { id, name, text: name, first_name, last_name, main_team_id, homekeeper_job_id: share.id, ...numbers },
    ];
  });

/** What each pro has reported, the earliest first. */
export function showTimelines(
  { store, account }: { store: Store; account: { id: number } },
  job: { id: number },
): ActivityTimeline[] {
  const reported = store.where(moments, account.id, 'job_id', job.id);
  // Reads the job's shares straight from the store, without the selection that `sharesOf` makes.
  // Callers who want only certain pros filter by `homekeeper_job_id`, as the job cards do. A share
  // without moments still gets a line, with no items.
  return store.where(jobPros, account.id, 'job_id', job.id).map((share) => ({
    homekeeper_job_id: share.id,
    activity_timeline_items: reported
      .filter((moment) => moment.homekeeper_job_id === share.id)
      .map(({ id, type, text, created_at, latitude, longitude }): ActivityTimelineItem => ({
        id,
        type: 'cleaning_update',
        sent_at: created_at,
        data: { text, created_at, latitude, longitude, data: { type } },
      })),
  }));
}

/** The status of a job request. Undefined once a pro has taken the job. */
export function requestStatus(job: TimedJob): 'pending' | 'failed' | 'cancelled' | undefined {
  if (!job.requested_until) return undefined;
  // Closed is tested first: a request that was closed after its search failed is "cancelled", not
  // "failed".
  return isClosed(job) ? 'cancelled' : job.search === 'failed' ? 'failed' : 'pending';
}

/** The quotes for a job, with their pros. None once the job has started or is cancelled, nor for past times. */
export function quotesOf({ store, account }: Session, job: TimedJob) {
  if (isClosed(job) || isUnderWay(job)) return [];
  // Other bids are needed too while one bid is shown, because pros already accepted for the same
  // time count towards the team.
  const all = bidsOf(store, account.id, job);
  const shares = sharesOf(store, account.id, job);
  return all.flatMap((bid) => {
    const pro = findPro(store, account.id, bid.homekeeper_id);
    const open = openOffers(store, account.id, job, bid);
    // The chosen offer stays even when it is no longer open, or the accepted time would vanish
    // from the quote.
    const offers = bid.offers.filter((offer) => open.includes(offer) || isChosen(bid, offer));
    // Offers may be for other times than the job's own, so a quote for a job whose time has passed
    // survives while at least one of its times lies ahead.
    const isOpen = !hasPassed(job) || hasTimeToCome({ ...bid, offers }, job);
    // A quote that isn't chosen needs a search on the job and at least one offer left. Hence a
    // quote returned without `chosen` has offers, which `lowestAmount` relies on.
    const isOffered = bid.chosen || (job.search && offers.length);
    if (!pro || !isOpen || !isOffered) return [];
    // A private pro who takes the whole job needs no other pro.
    const places = pro.is_private && !shares.length ? 0 : job.pros_needed - 1;
    const priced = offers.map((offer) => {
      // The rest of the team for this offer: pros on the job and pros whose accepted quote has
      // exactly this date and time. The bidder is removed, or their own rate would be counted as
      // another pro's.
      const others = [
        ...shares,
        ...all.flatMap((other) =>
          other.chosen?.status === 'accepted_by_customer' && isChosen(other, offer)
            ? { homekeeper_id: other.homekeeper_id, rate: other.chosen.amount }
            : [],
        ),
      ].filter(({ homekeeper_id }) => homekeeper_id !== bid.homekeeper_id);
      // A job for three pros leaves 2 places beside the bidder. If one other pro is known, `team`
      // has 1 entry and the price is asked for that pro and for 1 place still open. A missing
      // price becomes 0, which `showQuote` reads as no extra price.
      const team = others.slice(0, places);
      const price_of_others = quotedPrice(store, account.id, job, team, places - team.length) ?? 0;
      return { ...offer, price_of_others };
    });
    return [{ ...bid, offers: priced, pro }];
  });
}

/**
 * Without a choice the first comparison is already false, so `chosen.time` is read only when there
 * is one.
 */
const isChosen = ({ chosen }: Pick<Bid, 'chosen'>, { date, time }: Offer): boolean =>
  chosen?.date === date && chosen.time === time;

/**
 * A choice makes the other offers irrelevant: only its own time is tested. Dates and times are
 * stored without a zone, so they are read in the zone of the job's start; otherwise 9:00 could
 * count as past some hours too early or too late.
 */
const hasTimeToCome = ({ chosen, offers }: Bid, { start: { zone } }: TimedJob): boolean =>
  (chosen ? [chosen] : offers).some(
    ({ date, time }) => DateTime.fromISO(`${date}T${time}`, { zone }).toMillis() > nowInMs(),
  );

export function showQuote({
  pro,
  offers,
  notes,
  instant_booking,
  form,
  chosen,
}: ReturnType<typeof quotesOf>[number]): HomekeeperBid {
  const { id, first_name, last_name } = pro;
  const who = { id, first_name, last_name, instant_booking };
  // The older form is only for quotes without a status and without a price for a second pro.
  if (form === 'times' && !chosen && !offers.some((offer) => offer.price_of_others)) {
    // This form has a single amount for its times, so offers of 80 and 70 are shown as 70.
    const times = offers.map(({ date, time }) => `${date}T${time}`);
    return { ...who, times, amount: lowestAmount({ offers }), homekeeper_notes: notes };
  }
  // One entry per day: 9:00 and 11:00 on one day and 9:00 on the next give two entries, with two
  // times and one. Only the chosen date and time carry the status of the choice; the others remain
  // "offered".
  const rates = [...Map.groupBy(offers, (offer) => offer.date)].map(([date, ofDay]) => ({
    date,
    times: ofDay.map(({ time, amount, price_of_others }): OfferedTime => ({
      time,
      amount,
      price_of_others,
      homekeeper_notes: notes,
      instant_booking,
      status: chosen?.date === date && chosen.time === time ? chosen.status : 'offered',
    })),
  }));
  return { ...who, rates };
}

/**
 * Needs at least one offer, because the minimum of nothing is Infinity. The callers here use it
 * only for quotes that aren't chosen.
 */
export const lowestAmount = ({ offers }: Pick<Bid, 'offers'>): number =>
  Math.min(...offers.map(({ amount }) => amount));

export function showProRequest(session: Session, request: Stored<ProRequest>) {
  const { store, account } = session;
  const { id, address_id, frequency, status, homekeeper_id, price, same_day_price } = request;
  const [property, pro] = [
    store.get(addresses, account.id, address_id),
    findPro(store, account.id, homekeeper_id),
  ];
  // With a price of 80 and a same-day price of 95, today costs 95 and tomorrow 80. "Today" is the
  // property's day, so the normal price applies if the property can't be found, and also if the
  // same-day price is null or 0.
  const priceOn = (date: string) => (property && date === todayAt(property) && same_day_price) || price;
  return {
    id,
    address_id,
    frequency,
    status,
    request_type: status,
    initiated_by: status === 'countered' ? 'homekeeper' : 'customer',
    job_progress: null,
    service_type_details: showService(session, request.service_type_key),
    homekeeper: { id: homekeeper_id, name: pro?.name ?? '' },
    replaced_booking_ids: request.replaces,
    // Cards read `times`, the calendar `requested_times`.
    request_times: request.request_times.map(({ date, times }): RequestedDay => ({
      date,
      times,
      requested_times: times,
      // Private pros have no price here: they send bills instead.
      price: pro?.is_private ? null : priceOn(date),
    })),
  } satisfies AvailabilityRequest;
}
