import { displayLanguage } from '~/core/translation/translation-service';
import { currentTime } from './current-time';
import { translateDateNames } from './date-names';

// The first screen does without the date library, which is as large as all of its own code.

/** A property, for its day. Without a zone it is that of the device. */
export interface InZone {
  timezone?: string | null;
}

const DAY = 24 * 60 * 60 * 1000;
const MONTHS = 'JanFebMarAprMayJunJulAugSepOctNovDec';

/** Today, or so many days from it, "yyyy-MM-dd": at a property by its zone, without one on the device. */
export function isoDay(days = 0, zone?: string | null): string {
  return new Date(dayOf(currentTime(), zone) + days * DAY).toISOString().slice(0, 10);
}

/** The earliest of the days that it is now at these properties: with it begins a list of them all. */
export function earliestToday(properties?: readonly InZone[]): string {
  return todaysAt(properties)[0] ?? isoDay();
}

/** The latest of these days: with it ends a list of what has been. */
export function latestToday(properties?: readonly InZone[]): string {
  return todaysAt(properties).at(-1) ?? isoDay();
}

/** "yyyy-MM-dd", so many days after another; empty for what is no day. */
export function addDays(day: string, days: number): string {
  const time = Date.parse(day.slice(0, 10)) + days * DAY;
  return Number.isNaN(time) ? '' : new Date(time).toISOString().slice(0, 10);
}

/** From one "yyyy-MM-dd" to another; negative back in time. */
export function daysBetween(from: string, to: string): number {
  return Math.round((Date.parse(to) - Date.parse(from)) / DAY);
}

/** A day in any of the back end's forms: "Mar 2, 2025", "03/02/2025", "2025-03-02". Empty when it is none. */
export function readDay(text: string | null | undefined): string {
  const [, name, date = '', year] = /^([A-Z][a-z]{2}) (\d\d?), (\d{4})$/.exec(text ?? '') ?? [];
  if (name) return `${year}-${twoDigits(MONTHS.indexOf(name) / 3 + 1)}-${twoDigits(date)}`;
  return /^\d{4}-\d\d-\d\d/.exec(text?.replace(/^(\d\d)\/(\d\d)\/(\d{4})$/, '$3-$1-$2') ?? '')?.[0] ?? '';
}

/**
 * Reads the days of the back end, "Mar 27, 2025" and "2025-03-27", and gives the number of days from today; negative in
 * the past. With a zone, today and the day of a moment are those of a property, without one those of the device.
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

/** "Dec 28"; empty for what is no day. */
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

/** Within a month, the weeks that are over before the day begins, and three at most. */
function weeksOf(days: number): number {
  return days > 30 ? Math.floor(days / 7) : Math.min(3, Math.floor((days - 1) / 7));
}

/** Midnight of the day in UTC, where every day is as long as the others. */
function timeOf(text: string, zone?: string | null): number {
  // A day has twelve letters at most. What is longer is a moment.
  return text.length <= 12 ? Date.parse(readDay(text)) : dayOf(Date.parse(text), zone);
}

/** The same of the day on which a moment falls. A zone that the browser does not know counts as none. */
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
