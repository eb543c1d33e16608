import { addDays } from '~/core/format/days';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';

/** The four weeks that begin with this day: for a request the property's today, for a booking its first bookable day. */
export function requestableDates(firstDay: string): { displayFormat: string; date: string }[] {
  return Array.from({ length: 28 }, (_, offset) => {
    const date = addDays(firstDay, offset);
    return { displayFormat: formatDateTime(date, 'dddd MMM d'), date };
  });
}
