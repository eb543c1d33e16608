import { daysBetween } from '~/core/format/days';
import { isForTwoPros } from '~/models/service-type-details';
import { type PeriodRange, readMinutes } from '../../calendar/calendar-dates';
import type { JobEvent, ReservationEvent } from '../../calendar/schedule-event';
import type { ScheduleProperty } from '../../calendar/schedule-rows';
import { isOver } from '../../shared/job-status';
import type { PlaceholderJob } from '../../shared/placeholder-jobs';
import { inLanes } from '../lanes';

export interface DaySort {
  day: string;
  /** With "asc", properties where something begins on that day come first. */
  direction: 'asc' | 'desc';
}

const EVENTS_PER_PAGE = 100;

/**
 * The bars of a week, on two tracks for each day. Guests leave in the first half of a day and arrive in the second, so
 * the next guest fits into the same lane. A stay without times covers its whole days.
 */
export function placeStays(stays: readonly ReservationEvent[], week: PeriodRange) {
  const spans = stays
    .filter((stay) => stay.startDate <= stay.endDate)
    .map((stay) => {
      const isOneDay = stay.period.startDate === stay.period.endDate;
      const arrives = !isOneDay && stay.checkInTime !== '' && stay.period.startDate === stay.startDate;
      const leaves = !isOneDay && stay.checkOutTime !== '' && stay.period.endDate === stay.endDate;
      return {
        stay,
        start: daysBetween(week.startDate, stay.startDate) * 2 + (arrives ? 1 : 0),
        end: daysBetween(week.startDate, stay.endDate) * 2 + (leaves ? 1 : 2),
      };
    });
  return inLanes(spans);
}

/** A day's jobs, with null for each job being booked. Each null stands after the last job that begins earlier. */
export function withPlaceholders(
  jobs: readonly JobEvent[],
  placeholders: readonly PlaceholderJob[],
): (JobEvent | null)[] {
  const cards: (JobEvent | null)[] = [...jobs];
  for (const { time } of placeholders) {
    const isEarlier = (job: JobEvent | null) =>
      (readMinutes(job?.time) ?? Infinity) < (readMinutes(time) ?? 0);
    cards.splice(cards.findLastIndex(isEarlier) + 1, 0, null);
  }
  return cards;
}

/** Sorts the rows by whether something begins on a day. Equal rows keep their order. */
export function sortByDay(
  rows: readonly ScheduleProperty[],
  { day, direction }: DaySort,
): ScheduleProperty[] {
  const hasDay = ({ jobs, reservations, availabilityRequests }: ScheduleProperty) =>
    [...jobs, ...reservations, ...availabilityRequests].some((event) => event.startDate === day);
  const [busy, free] = [rows.filter(hasDay), rows.filter((row) => !hasDay(row))];
  return direction === 'asc' ? [...busy, ...free] : [...free, ...busy];
}

/** The number of rows that hold about a hundred jobs and requests. */
export function pageSizeOf(rows: readonly ScheduleProperty[]): number {
  const events = rows.reduce((sum, row) => sum + row.jobs.length + row.availabilityRequests.length, 0);
  return Math.max(1, Math.floor((EVENTS_PER_PAGE * rows.length) / (events || 1)));
}

/** Whether the account's own pros can get the job: it is theirs or nobody's yet, needs one pro and is not over. */
export function canBeAssigned({ isPrivate, isJobRequest, object, status }: JobEvent): boolean {
  const name = object.original_service_name ?? object.service_name;
  return (isPrivate || isJobRequest) && !isOver(status) && !isForTwoPros({ name });
}
