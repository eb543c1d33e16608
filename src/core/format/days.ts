import { displayLanguage } from '~/core/translation/translation-service';
import { currentTime } from './current-time';
import { translateDateNames } from './date-names';

// No date library here: it is as large as all the code of the first screen, which needs this file.

/** A property with its time zone. If it has none, the device's zone is used. */
export interface InZone {
  timezone?: string | null;
}

const DAY = 24 * 60 * 60 * 1000;
const MONTHS = 'JanFebMarAprMayJunJulAugSepOctNovDec';

/** Today plus `days`, as "yyyy-MM-dd", in a property's time zone, or in the device's if `zone` is missing. */
export function isoDay(days = 0, zone?: string | null): string {
  return new Date(dayOf(currentTime(), zone) + days * DAY).toISOString().slice(0, 10);
}

/** The earliest day that is today at one of these properties. A list for all of them begins with this day. */
export function earliestToday(properties?: readonly InZone[]): string {
  return todaysAt(properties)[0] ?? isoDay();
}

/** The latest day that is today at one of these properties. A list of past things ends with this day. */
export function latestToday(properties?: readonly InZone[]): string {
  return todaysAt(properties).at(-1) ?? isoDay();
}

/** Takes and returns "yyyy-MM-dd"; empty if `day` is not a day. */
export function addDays(day: string, days: number): string {
  const time = Date.parse(day.slice(0, 10)) + days * DAY;
  return Number.isNaN(time) ? '' : new Date(time).toISOString().slice(0, 10);
}

/** From one "yyyy-MM-dd" to another; negative if `to` is earlier. */
export function daysBetween(from: string, to: string): number {
  return Math.round((Date.parse(to) - Date.parse(from)) / DAY);
}

/**
 * Turns a day of the back end ("Mar 2, 2025", "03/02/2025", "2025-03-02") into "2025-03-02". Empty if it is not a day.
 */
export function readDay(text: string | null | undefined): string {
  const [, name, date = '', year] = /^([A-Z][a-z]{2}) (\d\d?), (\d{4})$/.exec(text ?? '') ?? [];
  if (name) return `${year}-${twoDigits(MONTHS.indexOf(name) / 3 + 1)}-${twoDigits(date)}`;
  return /^\d{4}-\d\d-\d\d/.exec(text?.replace(/^(\d\d)\/(\d\d)\/(\d{4})$/, '$3-$1-$2') ?? '')?.[0] ?? '';
}

/**
 * The number of days from today to a day or moment of the back end, such as "Mar 27, 2025" or "2025-03-27"; negative in
 * the past. With `zone`, days begin at midnight at a property, without `zone` at midnight on the device.
 */
export function daysFromToday(text: string, zone?: string | null): number {
  return (timeOf(text, zone) - dayOf(currentTime(), zone)) / DAY;
}

/** "Today", "Tomorrow", "In 3 days", "In 2 weeks", "12 days ago", in the display language. */
export function distanceText(days: number): string {
  const language = displayLanguage();
  const text =
    days > 7
      ? new Intl.RelativeTimeFormat(language).format(weeksOf(days), 'week')
      : new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(days, 'day');
  return text.charAt(0).toUpperCase() + text.slice(1);
}

/** A day as "Dec 28"; empty if `text` is not a day. */
export function dayText(text: string): string {
  const time = timeOf(text);
  if (Number.isNaN(time)) return '';
  return translateDateNames(
    new Date(time).toLocaleDateString('en-US', { month: 'short', day: 'numeric', timeZone: 'UTC' }),
  );
}

function todaysAt(properties: readonly InZone[] = []): string[] {
  const zones = new Set(properties.map(({ timezone }) => timezone));
  return [...zones].map((zone) => isoDay(0, zone)).sort();
}

/** The full weeks before a day, within a month three at most. */
function weeksOf(days: number): number {
  return days > 30 ? Math.floor(days / 7) : Math.min(3, Math.floor((days - 1) / 7));
}

/** Midnight, in UTC, of the day in `text`. In UTC all days have the same length. */
function timeOf(text: string, zone?: string | null): number {
  // A day has twelve characters at most. A longer text is a moment.
  return text.length <= 12 ? Date.parse(readDay(text)) : dayOf(Date.parse(text), zone);
}

/** Midnight, in UTC, of the day on which a moment falls in `zone`. A zone unknown to the browser is ignored. */
function dayOf(moment: number, zone?: string | null): number {
  try {
    // In Swedish, a day is "yyyy-MM-dd".
    return Date.parse(new Date(moment).toLocaleDateString('sv', { timeZone: zone || undefined }));
  } catch {
    return dayOf(moment);
  }
}

function twoDigits(value: string | number): string {
  return String(value).padStart(2, '0');
}
