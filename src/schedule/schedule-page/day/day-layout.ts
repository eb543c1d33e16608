import { readMinutes } from '../../calendar/calendar-dates';
import type { JobEvent, ReservationEvent } from '../../calendar/schedule-event';
import type { ScheduleProperty } from '../../calendar/schedule-rows';
import type { PlaceholderJob } from '../../shared/placeholder-jobs';
import { inLanes, type Span } from '../lanes';

const FIRST_HOUR = 6;
const LAST_HOUR = 22;
const USUAL_HOUR = 8;
const END_OF_DAY = 24 * 60;

/** The hours from "6am" to "10pm", each with two tracks of half an hour. */
export const TIME_SLOTS = Array.from({ length: LAST_HOUR - FIRST_HOUR + 1 }, (_, index) => {
  const hour = FIRST_HOUR + index;
  const [number, half] = [hour % 12 || 12, hour < 12 ? 'am' : 'pm'];
  return { hour, label: number + half, time: `${number}:00${half}`, start: index * 2, end: index * 2 + 2 };
});

const TRACKS = TIME_SLOTS.length * 2;

/** Puts a day's jobs into lanes, and its stays into lanes of their own. A job that is still being booked is null. */
export function layOutDay(property: ScheduleProperty, day: string, beingBooked: readonly PlaceholderJob[]) {
  const jobs = property.jobs.filter(({ startDate }) => startDate === day);
  const stays = property.reservations.filter(
    ({ period }) => period.startDate <= day && day <= period.endDate,
  );
  return {
    jobs: inLanes<Span & { job: JobEvent | null }>([
      ...jobs.map((job) => ({ job, ...jobSpan(job) })),
      ...beingBooked.map(({ time }) => ({ job: null, ...spanOf(readMinutes(time) ?? 0, 0) })),
    ]),
    stays: inLanes(stays.map((stay) => ({ stay, ...staySpan(stay, day) }))),
  };
}

/** The slot to scroll to: the present hour today, or the hour of the first job on another day. */
export function defaultSlot(
  rows: readonly ScheduleProperty[],
  day: string,
  now: { day: string; hour: number },
) {
  const starts = rows.flatMap(({ jobs }) => jobs.filter((job) => job.startDate === day).map(startOf));
  const first = Math.floor(starts.reduce((a, b) => Math.min(a, b), Infinity) / 60);
  const hour = day === now.day ? now.hour : starts.length ? first : USUAL_HOUR;
  return Math.min(Math.max(hour, FIRST_HOUR), LAST_HOUR) - FIRST_HOUR;
}

function startOf({ time, booking, isJobRequest }: JobEvent): number {
  const starts = [time, isJobRequest ? booking.startTimeNoEarlierThan : ''].flatMap(
    (text) => readMinutes(text) ?? [],
  );
  return starts.length ? Math.min(...starts) : 0;
}

function jobSpan(job: JobEvent): Span {
  const start = startOf(job);
  const end = readMinutes(job.booking.endTimeNoLaterThan) ?? start;
  // An end before the start lies on the next day.
  return spanOf(start, job.endDate > job.startDate || end < start ? END_OF_DAY : end);
}

function staySpan({ period, checkInTime, checkOutTime }: ReservationEvent, day: string): Span {
  const arrival = period.startDate === day ? readMinutes(checkInTime) : null;
  const departure = period.endDate === day ? readMinutes(checkOutTime) : null;
  return spanOf(arrival ?? 0, departure ?? END_OF_DAY);
}

/** At least an hour, so that the text can be read. Times outside the grid stand at its edge. */
function spanOf(fromMinute: number, toMinute: number): Span {
  const trackAt = (minute: number) => (minute - FIRST_HOUR * 60) / 30;
  const start = Math.min(Math.max(Math.floor(trackAt(fromMinute)), 0), TRACKS - 2);
  return { start, end: Math.min(Math.max(Math.ceil(trackAt(toMinute)), start + 2), TRACKS) };
}
