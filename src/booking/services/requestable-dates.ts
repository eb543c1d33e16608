import { addDays } from '~/core/format/days';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';

/** Four weeks from this day on. Requests start at the property's today, bookings at the first bookable day. */
export function requestableDates(firstDay: string): { displayFormat: string; date: string }[] {
  return Array.from({ length: 28 }, (_, offset) => {
    const date = addDays(firstDay, offset);
    return { displayFormat: formatDateTime(date, 'dddd MMM d'), date };
  });
}
