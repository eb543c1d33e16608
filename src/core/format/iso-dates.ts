import { DateTime } from 'luxon';

/** Both ends belong to the period. */
export function isDateInsidePeriod(date: string, period: { startDate: string; endDate: string }): boolean {
  const moment = DateTime.fromISO(date);
  return DateTime.fromISO(period.startDate) <= moment && moment <= DateTime.fromISO(period.endDate);
}

/** "Monday" to "Sunday": always English, as the back end names the days. */
export function getWeekdayFromDay(date: string): string {
  return DateTime.fromISO(date, { locale: 'en' }).toFormat('EEEE');
}
