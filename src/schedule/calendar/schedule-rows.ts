import type { Address } from '~/models/address';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import { buildAddressName } from '~/properties/shared/property-names';
import { isOver } from '../shared/job-status';
import type { PeriodRange } from './calendar-dates';
import type { Now } from './clock';
import {
  parseCalendarAvailabilityRequests,
  parseCalendarJobs,
  parseCalendarReservations,
} from './parse-events';
import type { EventAddress, JobEvent, RequestEvent, ReservationEvent } from './schedule-event';

/** A property with its events of the period. Filters and search return copies with fewer events. */
export interface ScheduleProperty {
  id: number;
  name: string;
  address: string;
  color: string | null;
  timezone: string | null;
  /** The present day at the property. */
  today: string;
  jobs: JobEvent[];
  reservations: ReservationEvent[];
  availabilityRequests: RequestEvent[];
  /** The dates of the next stay and job, from today on in the period. Filters and search change neither. */
  nextReservationDate: string | null;
  nextJobDate: string | null;
}

/** A row for each property, in their order. */
export function parseScheduleData(
  days: readonly CalendarViewDay[],
  properties: readonly Address[],
  period: PeriodRange,
  now: Now,
): ScheduleProperty[] {
  const jobsAt = byProperty(days, (day) => day.jobs);
  const staysAt = byProperty(days, (day) => day.reservations);
  const requestsAt = byProperty(days, (day) => day.availability_requests);

  return properties.map((property) => {
    const address = eventAddress(property);
    const { id, name, address1, color, timezone } = address;
    const today = now(timezone).day;
    const jobs = parseCalendarJobs(jobsAt.get(id) ?? [], address);
    const reservations = parseCalendarReservations(staysAt.get(id) ?? [], address, period);
    const firstToCome = (dates: string[]) => dates.filter((date) => date >= today).sort()[0] ?? null;
    return {
      id,
      name,
      address: address1,
      color,
      timezone,
      today,
      jobs,
      reservations,
      availabilityRequests: parseCalendarAvailabilityRequests(requestsAt.get(id) ?? [], address, today),
      nextReservationDate: firstToCome(reservations.map((stay) => stay.period.startDate)),
      nextJobDate: firstToCome(jobs.filter(isOpen).map((job) => job.startDate)),
    };
  });
}

export function eventAddress(property: Address): EventAddress {
  const { id, address1, color = null, timezone = null } = property;
  return { id, name: buildAddressName(property), address1, color, timezone };
}

/** Sorts by the next check-in, or else the next job. Properties with neither come last. */
export function sortProperties(rows: readonly ScheduleProperty[]): ScheduleProperty[] {
  const dateOf = (row: ScheduleProperty) => row.nextReservationDate ?? row.nextJobDate ?? '9';
  return rows.toSorted((a, b) => Number(dateOf(a) > dateOf(b)) - Number(dateOf(a) < dateOf(b)));
}

/** Keeps the rows in their former order. New rows come last. */
export function keepOrder<Row extends { id: number }>(
  rows: readonly Row[],
  before: readonly { id: number }[],
): Row[] {
  const places = new Map(before.map(({ id }, place) => [id, place]));
  const placeOf = ({ id }: Row) => places.get(id) ?? before.length;
  return rows.toSorted((a, b) => placeOf(a) - placeOf(b));
}

function isOpen({ status }: JobEvent): boolean {
  return !isOver(status) && status?.name !== 'pro cancelled';
}

function byProperty<T extends { address_id: number }>(
  days: readonly CalendarViewDay[],
  listOf: (day: CalendarViewDay) => T[] | undefined,
): Map<number, T[]> {
  const groups = new Map<number, T[]>();
  for (const record of days.flatMap((day) => listOf(day) ?? [])) {
    const group = groups.get(record.address_id);
    if (group) group.push(record);
    else groups.set(record.address_id, [record]);
  }
  return groups;
}
