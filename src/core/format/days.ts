import { displayLanguage } from '~/core/translation/translation-service';

// The first screen does without the date library, which is as large as all of its own code.

const DAY = 24 * 60 * 60 * 1000;
const MONTHS = 'JanFebMarAprMayJunJulAugSepOctNovDec';

/** Today, or so many days from it, "yyyy-MM-dd". */
export function isoDay(days = 0): string {
  const { year, month, day } = partsOf(new Date());
  return new Date(Date.UTC(year, month, day + days)).toISOString().slice(0, 10);
}

/**
 * Reads the days of the back end, "Mar 27, 2025" and "2025-03-27", and gives the number of days from today; negative in
 * the past. A moment with its zone counts on the day that it has here.
 */
export function daysFromToday(text: string): number {
  const today = partsOf(new Date());
  return (timeOf(text) - Date.UTC(today.year, today.month, today.day)) / DAY;
}

/** "today", "tomorrow", "in 3 days", "2 weeks ago", in the display language, as it stands within a sentence. */
export function distanceText(days: number): string {
  const language = displayLanguage();
  return days > 7
    ? new Intl.RelativeTimeFormat(language).format(Math.trunc(days / 7), 'week')
    : new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(days, 'day');
}

/** "today", "tomorrow" and "yesterday"; other days are "Mon, Dec 28". */
export function dayText(text: string): string {
  const days = daysFromToday(text);
  return Math.abs(days) <= 1 ? distanceText(days) : format(timeOf(text), DATE);
}

/** "Monday, December 28" */
export function longDayText(text: string): string {
  return format(timeOf(text), LONG_DATE);
}

/** "11 AM" or "11:30 AM", of "HH:mm"; "11:00" where people count to 24. */
export function clockText(time: string): string {
  const [hour, minute] = time.split(':').map(Number);
  return format(Date.UTC(2000, 0, 1, hour, minute), TIME).replace(/:00(?=\s)/, '');
}

const DATE = { weekday: 'short', month: 'short', day: 'numeric' } as const;
const LONG_DATE = { weekday: 'long', month: 'long', day: 'numeric' } as const;
const TIME = { hour: 'numeric', minute: '2-digit' } as const;

/** Making one takes longer than a thousand uses. */
const formats = new Map<object, { language: string; format: Intl.DateTimeFormat }>();

function format(time: number, options: Intl.DateTimeFormatOptions): string {
  if (Number.isNaN(time)) return '';
  const language = displayLanguage();
  let known = formats.get(options);
  if (known?.language !== language) {
    known = { language, format: new Intl.DateTimeFormat(language, { ...options, timeZone: 'UTC' }) };
    formats.set(options, known);
  }
  return known.format.format(time);
}

/** Midnight of the day in UTC, where every day is as long as the others. */
function timeOf(text: string): number {
  const [, name, date, ofYear] = /^(\w{3}) (\d+), (\d{4})$/.exec(text) ?? [];
  if (name) return Date.UTC(Number(ofYear), MONTHS.indexOf(name) / 3, Number(date));
  if (text.length <= 10) return Date.parse(text);
  const { year, month, day } = partsOf(new Date(text));
  return Date.UTC(year, month, day);
}

function partsOf(date: Date): { year: number; month: number; day: number } {
  return { year: date.getFullYear(), month: date.getMonth(), day: date.getDate() };
}
