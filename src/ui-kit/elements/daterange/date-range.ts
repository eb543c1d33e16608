import type { Signal, WritableSignal } from '@angular/core';
import { linkedSignal } from '@angular/core';
import { DateTime } from 'luxon';
import type { SelectItem } from '~/models/select-item';

/** The value of a date range form: the key, start and end of the chosen period. */
export interface DateRange {
  customStringSelect?: string | null;
  start?: Date | string | null;
  end?: Date | string | null;
}

const CUSTOM = { value: 'custom', viewValue: 'Custom' };
const ALL_TIME = { value: 'all_time', viewValue: 'All Time' };
const PERIODS = [
  { value: 'today', viewValue: 'Today' },
  { value: 'tomorrow', viewValue: 'Tomorrow' },
  { value: 'last_week', viewValue: 'Last Week' },
  { value: 'next_week', viewValue: 'Next Week' },
  { value: 'last_month', viewValue: 'Last Month' },
  { value: 'next_month', viewValue: 'Next Month' },
  { value: 'future', viewValue: 'In the Future' },
  { value: 'past', viewValue: 'In the Past' },
];

export const DATE_RANGE_OPTIONS: readonly SelectItem<string>[] = [CUSTOM, ...PERIODS, ALL_TIME];
export const HEADER_DATE_OPTIONS: readonly SelectItem<string>[] = [ALL_TIME, ...PERIODS, CUSTOM];

/** The form value for a chosen period. Open periods have no start or end, and unknown keys mean today. */
export function dateRangeOf(key: string): DateRange {
  const isOpen = ['future', 'past', 'all_time', 'custom'].includes(key);
  const { start, end } = isOpen ? { start: null, end: null } : getTimeRange(key);
  return { customStringSelect: key, start, end };
}

/** The first and last moment of a period, as ISO texts in the time zone of the device. Weeks begin on Monday. */
export function getTimeRange(key: string): { start: string; end: string } {
  const now = DateTime.local();
  const [unit, day] =
    {
      tomorrow: ['day', now.plus({ days: 1 })] as const,
      last_week: ['week', now.minus({ weeks: 1 })] as const,
      next_week: ['week', now.plus({ weeks: 1 })] as const,
      last_month: ['month', now.minus({ months: 1 })] as const,
      next_month: ['month', now.plus({ months: 1 })] as const,
    }[key] ?? (['day', now] as const);
  return { start: isoText(day.startOf(unit)), end: isoText(day.endOf(unit)) };
}

export function isoText(date: DateTime): string {
  return date.toISO() ?? '';
}

/** The chosen period's key, from the form or the page's option, whichever changed last. */
export function chosenPeriod(
  range: Signal<DateRange | null | undefined>,
  option: Signal<string | boolean | null | undefined>,
): WritableSignal<string | null> {
  return linkedSignal<{ formKey: string | null; option: string | null }, string | null>({
    source: () => {
      const given = option();
      return {
        formKey: range()?.customStringSelect || null,
        option: typeof given === 'string' && given ? given : null,
      };
    },
    computation: (now, previous) => {
      if (!previous) return now.formKey ?? now.option;
      if (now.formKey !== previous.source.formKey) return now.formKey;
      return now.option === previous.source.option ? previous.value : now.option;
    },
  });
}
