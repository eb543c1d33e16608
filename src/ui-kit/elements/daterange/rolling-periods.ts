import { DateTime } from 'luxon';
import { currentTime } from '~/core/format/current-time';
import type { SelectItem } from '~/models/select-item';
import type { DateRange } from './date-range';

/** The periods of a history: they end today. */
export const ROLLING_PERIOD_OPTIONS: readonly SelectItem<string>[] = [
  { value: 'custom', viewValue: 'Custom' },
  { value: 'today', viewValue: 'Today' },
  { value: 'last_week', viewValue: 'Last Week' },
  { value: 'last_month', viewValue: 'Last Month' },
  { value: 'all_time', viewValue: 'All Time' },
];

/** First and last day, "yyyy-MM-dd"; null where the period is open. */
export interface PeriodDays {
  from: string | null;
  until: string | null;
}

/**
 * The days of a chosen period on the device's calendar, where "Last Week" and "Last Month" reach back from today:
 *
 *     const { from, until } = rollingPeriod({ customStringSelect: 'last_month' });
 */
export function rollingPeriod(
  range: DateRange,
  today: DateTime = DateTime.fromMillis(currentTime()),
): PeriodDays {
  if (range.customStringSelect === 'custom') return { from: dayOf(range.start), until: dayOf(range.end) };
  const reach = { today: {}, last_week: { days: 7 }, last_month: { months: 1 } }[
    range.customStringSelect ?? ''
  ];
  return reach
    ? { from: today.minus(reach).toISODate(), until: today.toISODate() }
    : { from: null, until: null };
}

function dayOf(date: Date | string | null | undefined): string | null {
  return (date instanceof Date ? DateTime.fromJSDate(date) : DateTime.fromISO(date ?? '')).toISODate();
}
