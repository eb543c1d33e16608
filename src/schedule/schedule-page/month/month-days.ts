import { addDays } from '~/core/format/days';
import { translate } from '~/core/translation/translation-service';
import { dayInPeriod, daysOf, type PeriodRange, weekdayOf } from '../../calendar/calendar-dates';
import type { JobEvent, RequestEvent, ReservationEvent } from '../../calendar/schedule-event';
import type { ScheduleProperty } from '../../calendar/schedule-rows';

export interface MonthDay {
  /** "yyyy-MM-dd". */
  fullDate: string;
  /** The number of the day. On the first, the month's name stands before it. */
  date: number;
  shortMonth: string;
  otherMonth: boolean;
  isWeekend: boolean;
  /** The jobs of all properties, then their pro requests. */
  jobs: (JobEvent | RequestEvent)[];
  /** The stays that begin or end on this day, or that the month cuts off here. */
  reservations: ReservationEvent[];
  /** "2 in / 1 out"; empty if nobody comes or goes. */
  reservationText: string;
}

/** The cells of a month, in whole weeks from Sunday. */
export function monthDays(month: PeriodRange, properties: readonly ScheduleProperty[]): MonthDay[] {
  const startDate = addDays(month.startDate, -weekdayOf(month.startDate));
  const endDate = addDays(month.endDate, 6 - weekdayOf(month.endDate));
  const work = [
    ...properties.flatMap((row) => row.jobs),
    ...properties.flatMap((row) => row.availabilityRequests),
  ];
  const stays = properties.flatMap((row) => row.reservations);

  return daysOf({ startDate, endDate }).map((day, index) => {
    const reservations = stays.filter((stay) => stay.startDate === day || stay.endDate === day);
    const date = Number(day.slice(8));
    return {
      fullDate: day,
      date,
      shortMonth: date === 1 ? dayInPeriod(day, 'MMM') : '',
      otherMonth: day < month.startDate || day > month.endDate,
      isWeekend: index % 7 === 0 || index % 7 === 6,
      jobs: work.filter((event) => event.startDate === day),
      reservations,
      reservationText: calculateReservationText(reservations, day),
    };
  });
}

/** How many jobs fit into a cell, by the height of the window. */
export function totalJobsToShow(windowHeight: number): number {
  return windowHeight > 978 ? 3 : windowHeight > 830 ? 2 : 1;
}

function calculateReservationText(stays: readonly ReservationEvent[], day: string): string {
  const starting = stays.filter(({ period }) => period.startDate === day).length;
  const ending = stays.filter(({ period }) => period.endDate === day).length;
  return [starting && translate('{n} in', { n: starting }), ending && translate('{n} out', { n: ending })]
    .filter(Boolean)
    .join(' / ');
}
