import { DateTime } from 'luxon';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { displayLanguage } from '~/core/translation/translation-service';

/** Reads the days of the calendar view, "Mar 27, 2025", and ISO dates. */
export function parseDay(text: string): DateTime {
  const written = DateTime.fromFormat(text, 'MMM d, yyyy', { locale: 'en-US' });
  return written.isValid ? written : DateTime.fromISO(text).startOf('day');
}

/** How many days from today; negative in the past. */
export function daysFromToday(day: DateTime): number {
  return Math.round(day.startOf('day').diff(DateTime.now().startOf('day'), 'days').days);
}

/** "Today", "Tomorrow", "In 3 days", "2 weeks ago", in the display language. */
export function distanceText(days: number): string {
  const weeks = Math.trunc(days / 7);
  const language = displayLanguage();
  const text =
    days > 7
      ? new Intl.RelativeTimeFormat(language).format(weeks, 'week')
      : new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(days, 'day');
  return text.charAt(0).toLocaleUpperCase(language) + text.slice(1);
}

/** "Today", "Tomorrow" and "Yesterday"; other days are "Mon Dec 28". */
export function dayText(day: DateTime): string {
  const days = daysFromToday(day);
  return Math.abs(days) <= 1 ? distanceText(days) : formatDateTime(day.toISODate(), 'ddd MMM d');
}

/** "11am" or "11:30am", of "HH:mm". */
export function clockText(time: string): string {
  return formatDateTime(time, time.endsWith(':00') ? 'ha' : 'h:mma');
}
