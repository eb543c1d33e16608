/*
 * Turns the calendar's records of jobs, stays and pro requests for one property into the events
 * that the schedule draws. Each parser first drops repeated ids, then rewrites days and times
 * through the remembering helpers, so that days compare as plain text. Stays are cut to the shown
 * period, while requests are placed by the property's present day. The original record stays on
 * the event as `object`, which the filters read later.
 */
import { serviceTitle } from '~/core/format/service-title-pipe';
import type { AvailabilityRequest } from '~/models/availability-request';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import { getJobStatusData, proInitials } from '../shared/job-status';
import { dayLabel, type PeriodRange, readDay, timeText } from './calendar-dates';
import type { EventAddress, JobEvent, RequestEvent, ReservationEvent } from './schedule-event';

const ANY_SERVICE = 'assets/img/mop.png';

export function parseCalendarJobs(jobs: readonly CalendarJob[], address: EventAddress): JobEvent[] {
  return onePerId(jobs).map((job) => {
    // A pro without a name, or a job entry whose pro is null, yields an empty list that `flatMap`
    // removes. With no names left, the title below falls back to the service.
    const names = job.homekeeper_jobs.flatMap(({ homekeeper }) => homekeeper?.name || []);
    const service = job.service_type_details;
    const booking = {
      id: job.booking.id,
      startDateNoEarlierThan: readDay(job.booking.start_date_no_earlier_than),
      startTimeNoEarlierThan: timeText(job.booking.start_time_no_earlier_than),
      endDateNoLaterThan: readDay(job.booking.end_date_no_later_than),
      endTimeNoLaterThan: timeText(job.booking.end_time_no_later_than),
    };
    // Only a job request spreads over its time window: dated Mar 26 with a window from Mar 24 to
    // Mar 28, it covers the 24th to the 28th. Other jobs, and requests without a window, start and
    // end on the job's own date.
    const startDate = (job.is_job_request && booking.startDateNoEarlierThan) || readDay(job.date);
    return {
      kind: 'job',
      id: job.id,
      address,
      object: job,
      title: names.join(', ') || serviceTitle(job.service_name),
      icon: job.service_icon_url || ANY_SERVICE,
      startDate,
      endDate: (job.is_job_request && booking.endDateNoLaterThan) || startDate,
      time: timeText(job.start_time),
      status: getJobStatusData(job.homekeeper_jobs, job.job_progress, job),
      homekeeperNames: names.join(', '),
      homekeeperName: job.potential_homekeeper?.name || proInitials(names[0] ?? ''),
      serviceCategory: service?.name || service?.service_category?.name || job.service_category,
      isPrivate: job.is_private,
      isJobRequest: job.is_job_request,
      booking,
    };
  });
}

export function parseCalendarReservations(
  reservations: readonly CalendarReservation[],
  address: EventAddress,
  shown: PeriodRange,
): ReservationEvent[] {
  return onePerId(reservations).flatMap((stay) => {
    const period = { startDate: readDay(stay.check_in_date), endDate: readDay(stay.check_out_date) };
    // A stay needs both days, since the cut below compares them. With a shown period of Mar 24 to
    // 30, a stay from Mar 20 to 31 is drawn from the 24th to the 30th, but its title and `period`
    // keep the 20th and 31st.
    if (!period.startDate || !period.endDate) return [];
    return {
      kind: 'reservation',
      id: stay.id,
      address,
      object: stay,
      title: `${dayLabel(period.startDate)} - ${dayLabel(period.endDate)}`,
      icon: 'assets/img/calendar-link.svg',
      startDate: period.startDate < shown.startDate ? shown.startDate : period.startDate,
      endDate: period.endDate > shown.endDate ? shown.endDate : period.endDate,
      period,
      checkInTime: timeText(stay.check_in_time),
      checkOutTime: timeText(stay.check_out_time),
    };
  });
}

/** `today` is the present day at the property. */
export function parseCalendarAvailabilityRequests(
  requests: readonly AvailabilityRequest[],
  address: EventAddress,
  today: string,
): RequestEvent[] {
  return onePerId(requests).map((request) => {
    const days = requestedDays(request);
    // The days are sorted, so the first match is the earliest that has not passed: of the 24th,
    // 25th and 27th, with today the 25th, it is the 25th.
    const day = days.find(({ date }) => date >= today)?.date ?? '';
    const service = request.service_type_details;
    return {
      kind: 'request',
      id: request.id,
      address,
      object: request,
      title: request.homekeeper?.name || serviceTitle(service.name),
      icon: service.service_category.icon_url || ANY_SERVICE,
      startDate: day,
      endDate: day,
      status: getJobStatusData(null, request.job_progress),
      serviceCategory: service.name,
      parsedRequestTimes: days.map(({ date, times }) => ({
        date: dayLabel(date),
        times: times.length ? `${timeText(times[0])} - ${timeText(times.at(-1))}` : '',
      })),
      isCountered: isCountered(request),
    };
  });
}

/** The days of a request with their times, sorted. Works for requests from the calendar and from cards. */
export function requestedDays(
  request: AvailabilityRequest,
): { date: string; times: string[]; price?: number | null }[] {
  // `map` and `toSorted` make new arrays, so sorting leaves the record untouched. Times sort as
  // text, which is clock order for padded ones such as "08:00" and "11:00"; the parser above takes
  // the first and last as the range.
  return (request.request_times ?? [])
    .map((day) => ({
      date: readDay(day.date),
      times: (day.requested_times ?? day.times ?? []).toSorted(),
      price: day.price,
    }))
    .sort((a, b) => a.date.localeCompare(b.date));
}

/** Whether the pro has proposed other times. The back end has three ways to say so. */
export function isCountered({ initiated_by, status, request_type }: AvailabilityRequest): boolean {
  return initiated_by === 'homekeeper' || status === 'countered' || request_type === 'countered';
}

/** Drops repetitions: a record comes once for each day that it covers. */
function onePerId<T extends { id: number }>(records: readonly T[]): T[] {
  const seen = new Set<number>();
  // `add` returns the set, which is truthy, so the first record with an id passes and later ones
  // fail at `has`. The order is kept.
  return records.filter(({ id }) => !seen.has(id) && seen.add(id));
}
