import { addDays, daysBetween, readDay as readOneDay } from '~/core/format/days';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { timeLabel, timeOf } from '~/core/format/times';
import { displayLanguage } from '~/core/translation/translation-service';

// Days ("yyyy-MM-dd") and clock times ("HH:mm") are the property's own. They stay texts, so no time zone shifts them.

/** A period of days, the last one included. */
export interface PeriodRange {
  startDate: string;
  endDate: string;
}

/** Remembers results: thousands of jobs have the same few days and times. */
function remembered(rewrite: (text: string | null | undefined) => string): typeof rewrite {
  const known = new Map<string | null | undefined, string>();
  return (text) => {
    let result = known.get(text);
    if (result === undefined) known.set(text, (result = rewrite(text)));
    return result;
  };
}

export const readDay = remembered(readOneDay);

/** The minutes since midnight of "14:30" or "2:30pm"; null for other texts. */
export function readMinutes(text: string | null | undefined): number | null {
  const [, hour, minute, half] = /^(\d\d?):(\d\d)(?::\d\d)? ?([ap]m)?$/i.exec(text ?? '') ?? [];
  if (!hour) return null;
  const hours = half ? (Number(hour) % 12) + (half.toLowerCase() === 'pm' ? 12 : 0) : Number(hour);
  return hours * 60 + Number(minute);
}

/** "2:30pm", also for "14:30"; empty without a time. */
export const timeText = remembered((text) => {
  const minutes = readMinutes(text);
  return minutes === null ? '' : timeLabel(timeOf(minutes));
});

const labels = new Map<string, string>();

/** Like `formatDateTime`, but remembers its results: a schedule writes the same few days thousands of times. */
export function dayLabel(day: string, pattern = 'MMM d'): string {
  const key = `${displayLanguage()} ${pattern} ${day}`;
  const label = labels.get(key) ?? formatDateTime(day, pattern);
  labels.set(key, label);
  return label;
}

/** Like `dayLabel`, but without the year, for a period that is named elsewhere on the screen. */
export const dayInPeriod = (day: string, pattern?: string): string =>
  dayLabel(day, pattern).replace(/, \d{4}$/, '');

/** From 0 for Sunday to 6 for Saturday. */
export function weekdayOf(day: string): number {
  return new Date(day).getUTCDay();
}

export function daysOf({ startDate, endDate }: PeriodRange): string[] {
  return Array.from({ length: daysBetween(startDate, endDate) + 1 }, (_, days) => addDays(startDate, days));
}
