import { DateTime } from 'luxon';
import { currentTime } from '~/core/format/current-time';
import { addDays } from '~/core/format/days';
import { momentAt } from '~/core/format/moment-at';
import { minutesOf } from '~/core/format/times';

/** What calendar and clock show at a property. */
export interface PropertyClock {
  /** "yyyy-MM-dd" */
  today: string;
  /** After midnight. */
  minutes: number;
}

/** From then on, 19:50, it is too late to book for tomorrow. */
const CLOSING_TIME = 19 * 60 + 50;

export function clockAt(zone: string | null | undefined, now = currentTime()): PropertyClock {
  const time = momentAt(zone, now);
  return { today: isoDate(time), minutes: time.hour * 60 + time.minute };
}

/** Whether a job of that time, "HH:mm", would have begun. */
export function hasPassed({ today, minutes }: PropertyClock, date: string, time: string): boolean {
  return date < today || (date === today && minutesOf(time) <= minutes);
}

/** The first day on which a job can be booked at a fixed time. */
export function getBookJobStartDate({ today, minutes }: PropertyClock): string {
  return addDays(today, minutes < CLOSING_TIME ? 1 : 2);
}

/** The last day of the search for times that begins on this one. */
export function getEndDay(date: string): string {
  return addDays(date, 28);
}

/** "yyyy-MM-dd", of what a date field holds, an ISO text or the "MM-dd-yyyy" of page values. Empty for anything else. */
export function formatDateForAPI(date: string | Date | DateTime | null | undefined): string {
  if (!date) return '';
  if (typeof date !== 'string') return isoDate(date instanceof Date ? DateTime.fromJSDate(date) : date);
  const iso = DateTime.fromISO(date, { setZone: true });
  return isoDate(iso.isValid ? iso : DateTime.fromFormat(date, 'MM-dd-yyyy'));
}

function isoDate(date: DateTime): string {
  return date.toISODate() ?? '';
}
