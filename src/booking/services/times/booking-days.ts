import { DateTime } from 'luxon';
import { currentTime } from '~/core/format/current-time';
import { addDays } from '~/core/format/days';
import { momentAt } from '~/core/format/moment-at';
import { minutesOf } from '~/core/format/times';

/** The present date and time at a property. */
export interface PropertyClock {
  /** "yyyy-MM-dd" */
  today: string;
  /** The minutes since midnight. */
  minutes: number;
}

/** From 19:50 on, it is too late to book for tomorrow. */
const CLOSING_TIME = 19 * 60 + 50;

export function clockAt(zone: string | null | undefined, now = currentTime()): PropertyClock {
  const time = momentAt(zone, now);
  return { today: isoDate(time), minutes: time.hour * 60 + time.minute };
}

/** Whether a job at this time, "HH:mm", would already have begun. */
export function hasPassed({ today, minutes }: PropertyClock, date: string, time: string): boolean {
  return date < today || (date === today && minutesOf(time) <= minutes);
}

/** The first day on which a job can be booked at a fixed time. */
export function getBookJobStartDate({ today, minutes }: PropertyClock): string {
  return addDays(today, minutes < CLOSING_TIME ? 1 : 2);
}

/** The last day of a search for times that begins on this day. */
export function getEndDay(date: string): string {
  return addDays(date, 28);
}

/**
 * Turns the value of a date field, an ISO text, or the "MM-dd-yyyy" of page values into "yyyy-MM-dd". Empty for
 * anything else.
 */
export function formatDateForAPI(date: string | Date | DateTime | null | undefined): string {
  if (!date) return '';
  if (typeof date !== 'string') return isoDate(date instanceof Date ? DateTime.fromJSDate(date) : date);
  const iso = DateTime.fromISO(date, { setZone: true });
  return isoDate(iso.isValid ? iso : DateTime.fromFormat(date, 'MM-dd-yyyy'));
}

function isoDate(date: DateTime): string {
  return date.toISODate() ?? '';
}
