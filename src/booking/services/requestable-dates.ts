import { addDays } from '~/core/format/days';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';

/**
 * The four weeks from this day on. For a request, begin with today at the property. For a booking, with the first
 * bookable day.
 */
export function requestableDates(firstDay: string): { displayFormat: string; date: string }[] {
  return Array.from({ length: 28 }, (_, offset) => {
    const date = addDays(firstDay, offset);
    return { displayFormat: formatDateTime(date, 'dddd MMM d'), date };
  });
}
