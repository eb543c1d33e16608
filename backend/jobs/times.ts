import { DateTime } from 'luxon';
import type { Window } from '../records/booking.ts';
import { findService } from '../records/service.ts';

/** A date and time at a property, for calculating and printing. No time zone shifts it. */
export const wallClock = (date: string, time = '00:00'): DateTime =>
  DateTime.fromISO(`${date}T${time}`, { zone: 'utc', locale: 'en-US' });

export const isoDate = (time: DateTime): string => time.toFormat('yyyy-MM-dd');

/** Doesn't use Luxon, because a season needs thousands of these. */
export const addDays = (date: string, days: number): string =>
  new Date(Date.parse(date) + days * 86_400_000).toISOString().slice(0, 10);

/** Turns "14:30" into "2:30pm". */
export function clockText(time: string): string {
  const hour = Number(time.slice(0, 2));
  return `${hour % 12 || 12}${time.slice(2, 5)}${hour < 12 ? 'am' : 'pm'}`;
}

/** The window of a service that starts at this time. */
export function windowFrom(date: string, time: string, service: string): Window {
  const end = wallClock(date, time).plus({ minutes: findService(service).duration_in_minutes });
  return {
    start_date_no_earlier_than: date,
    start_time_no_earlier_than: time,
    end_date_no_later_than: isoDate(end),
    end_time_no_later_than: end.toFormat('HH:mm'),
  };
}

const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** Turns "2025-03-07" into "Mar 7, 2025". Doesn't use Luxon, because a calendar prints thousands of these. */
export const longDate = (date: string): string =>
  `${months[Number(date.slice(5, 7)) - 1]} ${Number(date.slice(8, 10))}, ${date.slice(0, 4)}`;

export const todayAt = ({ timezone }: { timezone: string }): string =>
  isoDate(DateTime.now().setZone(timezone));
