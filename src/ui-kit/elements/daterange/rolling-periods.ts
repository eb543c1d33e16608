import { DateTime } from 'luxon';
import { earliestToday, type InZone, latestToday } from '~/core/format/days';
import type { SelectItem } from '~/models/select-item';
import type { DateRange } from './date-range';

/** The periods that a history offers: none lies ahead. */
export const ROLLING_PERIOD_OPTIONS: readonly SelectItem<string>[] = [
  { value: 'custom', viewValue: 'Custom' },
  { value: 'today', viewValue: 'Today' },
  { value: 'last_week', viewValue: 'Last Week' },
  { value: 'last_month', viewValue: 'Last Month' },
  { value: 'all_time', viewValue: 'All Time' },
];

/** The first and last day, "yyyy-MM-dd"; null where the period is open. */
export interface PeriodDays {
  from: string | null;
  until: string | null;
}

/**
 * The first and last day of a chosen period. "Last Week" and "Last Month" reach back from today. "Today" covers the
 * present day on the device and at each of the properties:
 *
 *     const { from, until } = rollingPeriod({ customStringSelect: 'last_month' }, this.properties.data());
 */
export function rollingPeriod(range: DateRange, properties: readonly InZone[] = []): PeriodDays {
  if (range.customStringSelect === 'custom') return { from: dayOf(range.start), until: dayOf(range.end) };
  const reach = { today: {}, last_week: { days: 7 }, last_month: { months: 1 } }[
    range.customStringSelect ?? ''
  ];
  if (!reach) return { from: null, until: null };
  const places = [{}, ...properties];
  return {
    from: DateTime.fromISO(earliestToday(places)).minus(reach).toISODate(),
    until: latestToday(places),
  };
}

function dayOf(date: Date | string | null | undefined): string | null {
  return (date instanceof Date ? DateTime.fromJSDate(date) : DateTime.fromISO(date ?? '')).toISODate();
}
