/*
 * Builds the list of cards for one property from its jobs, its stays and the open requests to
 * pros. `showCards` gives current jobs and stays a time, sorts them together, then places the
 * alert, the requests and the rating cards around them. `showJobCards` makes the same job cards
 * for chosen ids, without the test for being current. Job cards and rating cards take their job
 * and booking parts from `jobAndBooking`, so both describe a job in the same way.
 */
import { DateTime } from 'luxon';
import type { CardBooking, CardJob, CardStay, JobCard, PotentialPro } from '../../../src/models/job-card.ts';
import type { Address } from '../../records/address.ts';
import { bookingOf, isAutomatic, windowOf } from '../../records/booking.ts';
import { lostSharesOf, quotedPrice, sharesOf } from '../../records/job-pro.ts';
import {
  hasPassed,
  isCancelled,
  isClosed,
  isUnderWay,
  jobsAt,
  startOf,
  type TimedJob,
} from '../../records/job.ts';
import { isUnanswered, proRequests, type ProRequest } from '../../records/pro-request.ts';
import { arrivalOf, reservations, type Reservation } from '../../records/reservation.ts';
import { isCleaning } from '../../records/service.ts';
import type { Session } from '../../session.ts';
import { showStay } from '../../stays/stays.ts';
import type { Stored } from '../../store.ts';
import { cancellationFee } from '../cancelling.ts';
import { todayAt } from '../times.ts';
import {
  lowestAmount,
  quotesOf,
  requestStatus,
  showProRequest,
  showPros,
  showService,
  showTimelines,
} from './parts.ts';
import { showSearchHistory } from './search-history.ts';
import { scenarioOf } from './update-page.ts';

/**
 * The cards of a property. Jobs and stays come last, the earliest first: the application takes a job for the cleaning
 * after the stay on the card before.
 */
export function showCards(session: Session, address: Stored<Address>): JobCard[] {
  const { store, account } = session;
  const today = todayAt(address);
  // Keeps the whole list beside `coming`, because rating cards are made from `all`: a completed
  // job can still need a rating when it has no card of its own any more.
  const all = jobsAt(session, address.id);
  const coming = all.filter(isCurrent);
  // The day of the check-out still counts: a stay that ends today keeps its card, one that ended
  // yesterday loses it. `isInTrouble` is false for stays, so a stay by itself never moves the
  // split below.
  const stays = store
    .where(reservations, account.id, 'address_id', address.id)
    .filter((stay) => stay.status !== 'inactive' && stay.check_out_date >= today)
    .map((stay) => ({
      at: arrivalOf(stay),
      card: stayCard(stay, address),
      isInTrouble: false,
    }));
  const work = coming.map((job) => ({
    at: startOf(job),
    card: jobCard(session, job),
    isInTrouble: job.issue !== null,
  }));
  // `at` is compared as text, so `startOf` and `arrivalOf` must keep giving times in the same
  // format. The sort is stable, and jobs are listed first, so a job comes before a stay with an
  // equal time.
  const inTime = [...work, ...stays].sort((a, b) => a.at.localeCompare(b.at));
  // The index after the last entry in trouble. With trouble at 0 and 2 of four entries it is 3, so
  // the quiet entry at 1 also goes before the ratings and the time order isn't broken. Without
  // trouble, `findLastIndex` gives -1 and the index is 0: the ratings then come before the jobs
  // and stays.
  const firstQuiet = inTime.findLastIndex(({ isInTrouble }) => isInTrouble) + 1;
  return [
    ...sameDayAlert(coming),
    ...store
      .where(proRequests, account.id, 'address_id', address.id)
      .filter(isUnanswered)
      .map((request) => proRequestCard(session, request)),
    // Jobs with a problem, such as a closed door, come before ratings.
    ...inTime.slice(0, firstQuiet).map(({ card }) => card),
    ...all.flatMap((job) => feedbackCard(session, job)),
    ...inTime.slice(firstQuiet).map(({ card }) => card),
  ];
}

/** The cards of these jobs, even of past ones, but not of cancelled ones. */
export const showJobCards = (session: Session, address: Stored<Address>, ids: number[]): JobCard[] =>
  jobsAt(session, address.id)
    .filter((job) => ids.includes(job.id) && !isCancelled(job))
    .map((job) => jobCard(session, job));

/** Whether the job has a card. A job that runs late or has a problem keeps its card for one more day. */
const isCurrent = (job: TimedJob): boolean =>
  !isClosed(job) &&
  (!hasPassed(job) ||
    ((isUnderWay(job) || job.issue !== null) && job.end.plus({ days: 1 }) > DateTime.now()));

function jobCard(session: Session, job: TimedJob): JobCard {
  const { store, account } = session;
  const quotes = quotesOf(session, job);
  const shares = sharesOf(store, account.id, job);
  // At most the last pro who left, as a list, so that nobody on record simply adds nothing to
  // `homekeepers`.
  const absent =
    job.issue === 'customer_reported_hk_no_showed' ? lostSharesOf(store, account.id, job).slice(-1) : [];
  // A request becomes a cleaning card as soon as one quote is chosen, even while `requested_until`
  // is still set. The template is also part of the id, so the card of job 7 changes from
  // `job_request-7` to `cleaning-7`.
  const template = job.requested_until && !quotes.some(({ chosen }) => chosen) ? 'job_request' : 'cleaning';
  const { scenario_name, scenario_type } = scenarioOf(job);
  const { job: shownJob, booking } = jobAndBooking(session, job);
  // `has_homekeeper_bids` looks only at quotes that aren't chosen, so a single chosen quote gives
  // false. A chosen quote shows its own amount, another the lowest of its offers: 90 and 75 give
  // 75. Timelines are kept only for pros in `shares`, and `toReversed` puts the latest report
  // first in a copy.
  return {
    id: `${template}-${job.id}`,
    template,
    template_data: {
      job: shownJob,
      booking: { ...booking, has_homekeeper_bids: quotes.some(({ chosen }) => !chosen) },
      // The text of the card is about the first of these pros.
      homekeepers: showPros(session, [...absent, ...shares]),
      potential_homekeepers: quotes.map(
        ({ pro: { id, first_name, last_name }, chosen, offers }): PotentialPro => ({
          id,
          first_name,
          last_name,
          amount: chosen?.amount ?? lowestAmount({ offers }),
          status: chosen?.status ?? 'offered',
        }),
      ),
      job_request_status: requestStatus(job),
      scenario_name,
      scenario_type,
      updates: scenario_type ? [{ id: job.id, text: [{ action: 'cleaning_update_page' }] }] : [],
      activity_timelines: showTimelines(session, job)
        .filter(({ homekeeper_job_id }) => shares.some(({ id }) => id === homekeeper_job_id))
        .map((line) => ({ ...line, activity_timeline_items: line.activity_timeline_items.toReversed() })),
      notification_history: showSearchHistory(session, job),
    },
  };
}

function jobAndBooking(session: Session, job: TimedJob) {
  const service = showService(session, job.service_type_key);
  const booking = bookingOf(session.store, session.account.id, job);
  // The booking's window is spread last, so its fields would win over fields of the same name
  // above. A closed job gets no allowed actions, which leaves it without rescheduling.
  return {
    job: {
      id: job.id,
      is_private: job.is_private,
      start_datetime_local: startOf(job),
      job_progress: job.job_progress,
      service_type_details: service,
      type: { name: service.name },
      icon_url: service.icon_url,
      allowed_actions: isClosed(job) ? [] : ['reschedule_booking'],
    } satisfies CardJob,
    booking: {
      id: booking.id,
      plan_id: booking.plan_id,
      is_automatic: isAutomatic(booking),
      price: quotedPrice(session.store, session.account.id, job),
      cancellation_fee: cancellationFee(session.store, session.account.id, job),
      bookable_service: service,
      service_type_details: service,
      ...windowOf(booking),
    } satisfies CardBooking,
  };
}

/** The card that asks to rate the pros of a job. Private pros are rated on their own public page. */
function feedbackCard(session: Session, job: TimedJob): JobCard[] {
  if (job.job_progress !== 'completed' || job.is_private) return [];
  // Ratings are kept per share: if one of three pros has been rated, the card stays and lists the
  // other two.
  const unrated = sharesOf(session.store, session.account.id, job).filter((share) => !share.feedback_type);
  if (!unrated.length) return [];
  const template_data = { ...jobAndBooking(session, job), homekeepers: showPros(session, unrated) };
  // A list of one or none, so that `flatMap` in `showCards` drops the jobs that need no rating.
  return [{ id: `feedback-${job.id}`, template: 'feedback', template_data }];
}

function proRequestCard(session: Session, request: Stored<ProRequest>): JobCard {
  const availability_request = showProRequest(session, request);
  // The name comes from the shown request, which has a blank name for a pro who can't be found, so
  // the card is made in that case too.
  const { id, name } = availability_request.homekeeper;
  return {
    id: `pending_availability_request-${request.id}`,
    template: 'pending_availability_request',
    template_data: {
      request_type: request.status,
      availability_request,
      homekeeper: { id, homekeeper_name: name },
    },
  };
}

function stayCard(stay: Stored<Reservation>, { id, address1 }: Stored<Address>): JobCard {
  // The address follows the spread of the stay, so this short form with two fields is what the
  // card gets, whatever `showStay` returns under that name.
  return {
    id: `guest_reservation-${stay.id}`,
    template: 'guest_reservations',
    template_data: {
      ...showStay(stay),
      address: { id, address1 },
    } satisfies CardStay,
  };
}

function sameDayAlert(coming: TimedJob[]): JobCard[] {
  // Counts cleanings per date and keeps the dates with two or more: two on Monday and one on
  // Tuesday give only Monday. Other services don't count, nor do jobs that are no longer current.
  const dates = [...Map.groupBy(coming.filter(isCleaning), (job) => job.date)].flatMap(([date, jobs]) =>
    jobs.length > 1 ? [date] : [],
  );
  if (!dates.length) return [];
  // One fixed id is enough, because one card carries all the dates.
  const id = 'address_alerts-multiple_cleanings_on_same_day_alert';
  return [{ id, template: 'address_alerts', template_data: { alert_data: { dates } } }];
}
