import { DateTime } from 'luxon';
import { addDays } from '~/core/format/days';
import { displayLanguage } from '~/core/translation/translation-service';
import { dayLabel, type PeriodRange, weekdayOf } from '../calendar/calendar-dates';

export const VIEW_MODES = ['LIST', 'DAY', 'SEVEN_DAYS', 'WEEK_MON_SUN', 'MONTHLY'] as const;
export type ScheduleViewMode = (typeof VIEW_MODES)[number];

export type DateRangeOption = 'today' | 'this_week' | 'this_month' | 'last_week' | 'last_month' | 'custom';

/** The period of the list. */
export interface ListRange {
  option: DateRangeOption;
  /** Only for the option "custom". */
  custom?: PeriodRange | null;
}

export const THIS_MONTH: ListRange = { option: 'this_month' };

/** The mode's period that contains this day, or begins with it. */
export function periodAt(mode: ScheduleViewMode, day: string): PeriodRange {
  switch (mode) {
    case 'DAY':
      return { startDate: day, endDate: day };
    case 'SEVEN_DAYS':
      return { startDate: day, endDate: addDays(day, 6) };
    case 'WEEK_MON_SUN':
      return periodAt('SEVEN_DAYS', addDays(day, -((weekdayOf(day) + 6) % 7)));
    case 'MONTHLY':
    case 'LIST': {
      const month = day.slice(0, 8);
      return { startDate: `${month}01`, endDate: `${month}${DateTime.fromISO(day).daysInMonth}` };
    }
  }
}

export function periodAfter(mode: ScheduleViewMode, { endDate }: PeriodRange): PeriodRange {
  return periodAt(mode, addDays(endDate, 1));
}

export function periodBefore(mode: ScheduleViewMode, { startDate }: PeriodRange): PeriodRange {
  return periodAt(mode, addDays(startDate, mode === 'SEVEN_DAYS' ? -7 : -1));
}

export function listPeriod({ option, custom }: ListRange, today: string): PeriodRange {
  switch (option) {
    case 'today':
      return periodAt('DAY', today);
    case 'this_week':
      return periodAt('WEEK_MON_SUN', today);
    case 'last_week':
      return periodAt('WEEK_MON_SUN', addDays(today, -7));
    case 'last_month':
      return periodBefore('MONTHLY', periodAt('MONTHLY', today));
    default:
      return (option === 'custom' && custom) || periodAt('MONTHLY', today);
  }
}

/** "Tue, Mar 25" or "Mar 24 - Mar 30". Other languages write a day and a week from Monday with full names. */
export function getPeriodRangeText(mode: ScheduleViewMode, { startDate, endDate }: PeriodRange): string {
  const isEnglish = displayLanguage() === 'en';
  if (mode === 'DAY') return dayLabel(startDate, isEnglish ? 'EEE, MMM d' : 'EEEE, MMMM d');
  if (isEnglish || mode !== 'WEEK_MON_SUN') return `${dayLabel(startDate)} - ${dayLabel(endDate)}`;
  return startDate.slice(0, 7) === endDate.slice(0, 7)
    ? dayLabel(startDate, `MMMM d-'${Number(endDate.slice(8))}'`)
    : `${dayLabel(startDate, 'MMMM d')} - ${dayLabel(endDate, 'MMMM d')}`;
}
