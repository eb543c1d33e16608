/*
 * Builds calendar records and runs them through the real `parseScheduleData`, so tests work on
 * rows shaped as the schedule gets them. The builders fill in only some fields and cast the
 * result, so the compiler does not report a field that is left out. The present moment is fixed,
 * which keeps the results independent of the clock.
 */
import type { Address } from '~/models/address';
import type { AvailabilityRequest } from '~/models/availability-request';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import { nowAt } from './clock';
import { parseScheduleData } from './schedule-rows';

// Records for tests, with days in March 2025.

export const WEEK = { startDate: '2025-03-24', endDate: '2025-03-30' };
/** In San Diego this is still the 25th. */
const NOW = nowAt(Date.parse('2025-03-26T03:00Z'));

// Not translated: for tests.
export const job = (id: number, day: number, more: Partial<CalendarJob> = {}, until = '1:00pm') =>
  ({
    id,
    address_id: 1,
    date: `Mar ${day}, 2025`,
    start_time: '11:00',
    service_name: '2 hour cleaning',
    service_category: 'regular_cleaning',
    service_type_details: { name: '2 hour cleaning' },
    job_progress: 'scheduled',
    booking: { id, end_time_no_later_than: until },
    homekeeper_jobs: [{ id, homekeeper: { id, name: 'Bo Day' } }],
    ...more,
  }) as CalendarJob;

/**
 * `more` is spread last and so replaces any default: `{ address_id: 2 }` moves the stay from Loft
 * to Annex. Days are written like "Mar 24, 2025" here but "2025-03-24" in requests, so `readDay`
 * has to take both forms.
 */
export const stay = (id: number, from: number, to: number, more: Partial<CalendarReservation> = {}) =>
  ({
    id,
    address_id: 1,
    check_in_date: `Mar ${from}, 2025`,
    check_out_date: `Mar ${to}, 2025`,
    check_in_time: '16:00',
    check_out_time: '11:00',
    ...more,
  }) as CalendarReservation;

// Not translated: for tests.
export const request = (id: number, days: number[]) =>
  ({
    id,
    address_id: 1,
    service_type_details: { name: 'Pool cleaning', service_category: {} },
    request_times: days.map((day) => ({
      date: `2025-03-${day}`,
      requested_times: ['08:00', '08:30', '11:00'],
    })),
  }) as AvailabilityRequest;

/** Rows of three properties in San Diego, with the ids 1 to 3. */
export function rowsOf(day: Omit<CalendarViewDay, 'date'>, period = WEEK) {
  // Not translated: for tests.
  const properties = ['Loft', 'Annex', 'Casita'].map(
    (address_name, index) =>
      ({ id: index + 1, address_name, address1: 'Elm Street', timezone: 'America/Los_Angeles' }) as Address,
  );
  // All records can share one day with an empty date, because the parser reads only the lists of a
  // day and places events by their own dates.
  return parseScheduleData([{ date: '', ...day }], properties, period, NOW);
}
