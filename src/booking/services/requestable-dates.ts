import { DateTime } from 'luxon';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';

/** The days for which a job can be requested: today and the four weeks that begin with it. */
export function requestableDates(): { displayFormat: string; date: string }[] {
  return Array.from({ length: 28 }, (_, offset) => {
    const date = DateTime.now().plus({ days: offset }).toFormat('yyyy-MM-dd');
    return { displayFormat: formatDateTime(date, 'dddd MMM d'), date };
  });
}
