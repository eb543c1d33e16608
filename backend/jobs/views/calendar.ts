/*
 * Turns a list of days into calendar days that hold jobs, stays and pro requests. `showCalendar`
 * first loads and filters the wanted lists for the whole period, then lets each day pick its
 * entries from them. `calendarJob` and `calendarStay` shape the records, while `statusOn` adds the
 * one part of a stay that differs from day to day. Dates stay in "yyyy-MM-dd" form for as long as
 * they are compared, and become display text only in the result.
 */
import type { CalendarJob } from '../../../src/models/calendar-job.ts';
import type { CalendarReservation } from '../../../src/models/calendar-reservation.ts';
import type { CalendarViewDay } from '../../../src/models/calendar-view-day.ts';
import { showUnreadRooms } from '../../inbox/views.ts';
import { addresses } from '../../records/address.ts';
import { bookingOf } from '../../records/booking.ts';
import type { Checklist } from '../../records/checklist.ts';
import { prosOf } from '../../records/job-pro.ts';
import { jobs, timeJobs, type TimedJob } from '../../records/job.ts';
import { isUnanswered, proRequests } from '../../records/pro-request.ts';
import { reservations, type Reservation } from '../../records/reservation.ts';
import type { Session } from '../../session.ts';
import type { Stored } from '../../store.ts';
import { checklistOf, usableLists } from '../checklist.ts';
import { clockText, longDate } from '../times.ts';
import { quotesOf, showProRequest, showService } from './parts.ts';

/**
 * The type of `scope` derives from this list. A new entry also needs its own `has` branch in
 * `showCalendar`, or asking for it would return days with all three lists undefined.
 */
export const scopes = ['jobs', 'reservations', 'availability_requests'] as const;

interface CalendarWish {
  /** Days as "yyyy-MM-dd", the earliest first. */
  dates: string[];
  /** Which list is wanted. By default all three. */
  scope: (typeof scopes)[number] | undefined;
  /**
   * Undefined means no limit, but an empty list matches nothing, because an empty set is still
   * truthy. The same holds for `homekeeper_ids`.
   */
  address_ids: number[] | undefined;
  homekeeper_ids: number[] | undefined;
}

/** The days with their jobs, stays and pro requests. A job is on one day, a stay or request on each day it touches. */
export function showCalendar(
  session: Session,
  { dates, scope, address_ids, homekeeper_ids }: CalendarWish,
): CalendarViewDay[] {
  // Relies on the order of `dates`. Gaps are allowed: for March 1 and 3, a job on March 2 may be
  // loaded, but no day picks it up.
  const period: [string, string] = [dates[0] ?? '', dates.at(-1) ?? ''];
  const properties = address_ids && new Set(address_ids);
  // The session's own properties are always checked, so `address_ids` can narrow the view but
  // never widen it.
  const isAt = ({ address_id }: { address_id: number }) =>
    session.properties.has(address_id) && (!properties || properties.has(address_id));
  // Requests are filtered by this before they are shaped, jobs only afterwards, since their pros
  // come from `calendarJob`. With a pro filter, a job without pros disappears, even if it has a
  // `potential_homekeeper`. Stays ignore the filter.
  const isBy = (pro: number) => !homekeeper_ids || homekeeper_ids.includes(pro);
  const has = (list: typeof scope) => !scope || scope === list;

  const work = has('jobs')
    ? session.store.between(jobs, session.account.id, 'date', period).filter(isAt)
    : [];
  // Days without jobs have no key in this map, hence the fallback to an empty list below.
  const jobsByDate = Map.groupBy(timeJobs(session, work), (job) => job.date);
  const lists = usableLists(session.store, session.account.id);
  const zones = new Map(session.list(addresses).map(({ id, timezone }) => [id, timezone]));
  // Keeps stays that overlap the period, with both ends included: a stay from March 1 to 5 still
  // counts for a period starting on March 5. Comparing the strings works because year, month and
  // day come in that order with fixed widths.
  const stays = (has('reservations') ? session.list(reservations) : [])
    .filter((stay) => stay.status !== 'inactive')
    .filter((stay) => isAt(stay) && stay.check_in_date <= period[1] && stay.check_out_date >= period[0])
    .flatMap((stay) => {
      const timezone = zones.get(stay.address_id);
      // Keeps the raw stay beside the shaped one, whose dates are already text like "Mar 7, 2025"
      // and can't be compared with a day. A stay without a known time zone is dropped.
      return timezone ? { stay, shown: calendarStay(stay, timezone) } : [];
    });
  const requests = (has('availability_requests') ? session.list(proRequests) : [])
    .filter((request) => isUnanswered(request) && isAt(request) && isBy(request.homekeeper_id))
    .map((request) => showProRequest(session, request));

  // A list outside the scope is undefined, while a wanted list with no entries is empty. A request
  // with two times on the same day appears there once.
  return dates.map((date): CalendarViewDay => ({
    date: longDate(date),
    jobs: has('jobs')
      ? (jobsByDate.get(date) ?? [])
          .map((job) => calendarJob(session, job, lists))
          .filter(
            (job) => !homekeeper_ids || job.homekeeper_jobs.some(({ homekeeper }) => isBy(homekeeper.id)),
          )
      : undefined,
    reservations: has('reservations')
      ? stays
          .filter(({ stay }) => stay.check_in_date <= date && date <= stay.check_out_date)
          .map(({ stay, shown }) => ({ ...shown, reservation_status: statusOn(date, stay) }))
      : undefined,
    availability_requests: has('availability_requests')
      ? requests.filter(({ request_times }) => request_times.some((day) => day.date === date))
      : undefined,
  }));
}

/**
 * Turns "2025-03-07" into "03/07/2025", keeping the leading zeros that `longDate` drops.
 */
const usDate = (date: string): string => `${date.slice(5, 7)}/${date.slice(8, 10)}/${date.slice(0, 4)}`;

function calendarJob(session: Session, job: TimedJob, lists: Stored<Checklist>[]) {
  const { key, name, original_name, service_category: category } = showService(session, job.service_type_key);
  const booking = bookingOf(session.store, session.account.id, job);
  // Takes the first quote with a choice, whatever its status, so the status is passed on next to
  // the name.
  const proposed = quotesOf(session, job).find(({ chosen }) => chosen);
  return {
    id: job.id,
    date: longDate(job.date),
    start_time: job.start_time,
    timezone: job.start.zone.name,
    address_id: job.address_id,
    service_name: name,
    original_service_name: original_name,
    service_type_key: key,
    service_category: category.key,
    service_category_id: category.id,
    service_icon_url: category.icon_url,
    service_map_icon_url: category.icon_url,
    service_type_details: { key, name, service_category: { name: category.name } },
    is_private: job.is_private,
    is_job_request: job.requested_until !== null,
    job_progress: job.job_progress,
    chat_rooms_with_unread_messages: showUnreadRooms(session, job),
    booking: {
      id: booking.id,
      start_date_no_earlier_than: usDate(booking.start_date_no_earlier_than),
      start_time_no_earlier_than: clockText(booking.start_time_no_earlier_than),
      end_date_no_later_than: usDate(booking.end_date_no_later_than),
      end_time_no_later_than: clockText(booking.end_time_no_later_than),
    },
    homekeeper_jobs: prosOf(session, job),
    potential_homekeeper: proposed?.chosen && { name: proposed.pro.name, status: proposed.chosen.status },
    task_list: checklistOf(job, booking, lists),
  } satisfies CalendarJob;
}

/**
 * Check-in is tested first, so a stay that starts and ends on one day shows `check_in`. The caller
 * must pass a day within the stay, as any other day would also give `stay`.
 */
const statusOn = (date: string, stay: Reservation) =>
  date === stay.check_in_date ? 'check_in' : date === stay.check_out_date ? 'check_out' : 'stay';

/**
 * Runs once per stay, not once per day, so it leaves out `reservation_status`, which the caller
 * adds to a copy for each day.
 */
function calendarStay(stay: Stored<Reservation>, timezone: string) {
  const { id, address_id, check_in_time, check_out_time, source_data } = stay;
  const { total_guests, total_adults, total_children, total_pets, total_infants } = stay;
  const counts = { total_guests, total_adults, total_children, total_pets, total_infants };
  return {
    id,
    address_id,
    check_in_date: longDate(stay.check_in_date),
    check_out_date: longDate(stay.check_out_date),
    check_in_time,
    check_out_time,
    timezone,
    ...counts,
    details: counts,
    source_data,
    guest_reservation_source_type: { name: stay.source_type_name },
  } satisfies Omit<CalendarReservation, 'reservation_status'>;
}
