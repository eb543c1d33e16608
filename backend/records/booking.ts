import { fail } from '../http.ts';
import { kind, type Store, type Stored } from '../store.ts';
import type { FormAnswer } from './form-answer.ts';
import { findService } from './service.ts';

/** From the earliest start to the latest finish, in the property's dates and "HH:mm". */
export interface Window {
  start_date_no_earlier_than: string;
  start_time_no_earlier_than: string;
  end_date_no_later_than: string;
  end_time_no_later_than: string;
}

/** The earliest start and the latest finish, "yyyy-MM-ddTHH:mm". */
export const limitsOf = (window: Window): [from: string, until: string] => [
  `${window.start_date_no_earlier_than}T${window.start_time_no_earlier_than}`,
  `${window.end_date_no_later_than}T${window.end_time_no_later_than}`,
];

/** The window with these limits. */
export const windowBetween = (from: string, until: string): Window => ({
  start_date_no_earlier_than: from.slice(0, 10),
  start_time_no_earlier_than: from.slice(11),
  end_date_no_later_than: until.slice(0, 10),
  end_time_no_later_than: until.slice(11),
});

/** A fixed time, with the pros who come then. */
export interface Start {
  date: string;
  time: string;
  homekeeper_ids: number[];
  /** What was agreed with the pro, in cents, where that is neither the booking's price nor their own rate. */
  rate?: number | null | undefined;
}

/** From a check-out to the next check-in, if there is one: "yyyy-MM-ddTHH:mm" at the property. */
export interface FreeTime {
  from: string;
  until: string | null;
}

/** What the customer asked for; the job is when it is done and by whom. */
export interface Booking extends Window {
  address_id: number;
  service_type_key: string;
  plan_id: number | null;
  /** The free time between guests that auto-schedule has booked it for, as it was last seen; null for all other work. */
  free_time: FreeTime | null;
  /** What it costs with the platform's pros, in cents. A private pro's rate is noted with them. */
  price: number | null;
  /** What it costs instead when a pro takes it for the very day. */
  same_day_price: number | null;
  answers: FormAnswer[];
  /** Who had the job before it was offered anew, and its price then: they take it at that one. */
  previous_offer?: { homekeeper_ids: number[]; price: number | null } | null;
  /** When a substitute may come. */
  backup_times: { date: string; start_time: string }[];
  custom_fields: Record<string, string | number | boolean | null>;
  /** The checklist that was chosen for it; null for none. Without a choice it takes the default. */
  checklist_id?: number | null;
  /** Other work has its place, or one pro is asked in the place of an open request. */
  is_replaced?: boolean;
  /** The bookings of its kind that the customer wants to keep beside it. */
  keeps?: number[];
  /** The booking that has its place now. */
  successor_id?: number;
  /** The name of the user who booked it. */
  booked_by: string | null;
  created_at: string;
}

export const bookings = kind<Booking>('booking');

export const bookingOf = (store: Store, account: number, job: { booking_id: number }): Stored<Booking> =>
  store.get(bookings, account, job.booking_id) ?? fail(404, 'This job does not exist any more.');

/** A free time that has had its job gets no other, even when that was cancelled. From now on these jobs do not count. */
export function forgetFreeTime(store: Store, account: number, jobs: { booking_id: number }[]): void {
  for (const job of jobs) store.update(bookings, account, job.booking_id, { free_time: null });
}

/** The one that has its place by now, however often it was moved. */
export function successorOf(store: Store, account: number, booking: Booking): Stored<Booking> | undefined {
  const next = booking.successor_id ? store.get(bookings, account, booking.successor_id) : undefined;
  return next && (successorOf(store, account, next) ?? next);
}

export const windowOf = (booking: Window): Window => ({
  start_date_no_earlier_than: booking.start_date_no_earlier_than,
  start_time_no_earlier_than: booking.start_time_no_earlier_than,
  end_date_no_later_than: booking.end_date_no_later_than,
  end_time_no_later_than: booking.end_time_no_later_than,
});

/** Dates and times of a property are counted in minutes, as if no clock were ever changed. */
export const minuteOf = (local: string): number =>
  Date.parse(local.length > 10 ? `${local}Z` : local) / 60_000;

/** Whether work that begins then cleans up between these guests: it is neither over before nor begins after. */
export const liesIn = ({ from, until }: FreeTime, service: string, start: string): boolean =>
  minuteOf(start) + findService(service).duration_in_minutes > minuteOf(from) &&
  (until === null || start < until);

/** Whether work that begins then begins and ends between these guests. */
export const fitsIn = ({ from, until }: FreeTime, service: string, start: string): boolean =>
  from <= start &&
  (until === null || minuteOf(start) + findService(service).duration_in_minutes <= minuteOf(until));

/** Later than auto-schedule ever lets a cleaning wait, in days, work is something else. */
const longestWait = 3;

/** Auto-schedule has booked it itself. What a customer books in its place keeps the free time, and joins a plan. */
export const isAutomatic = ({ free_time, plan_id }: Booking): boolean =>
  free_time !== null && plan_id === null;

/** Work in whose favor a job may have to go. */
export interface NewWork extends Pick<Booking, 'service_type_key' | 'keeps'> {
  /** When it may begin, "yyyy-MM-ddTHH:mm". */
  starts: string[];
  /** The days among which its pro could choose. */
  asked?: string[];
  /** It is a single job that the customer has just added, and neither moved there nor done or paid already. */
  isAdded: boolean;
}

/**
 * Whether a job to which nobody comes gives way to new work without being named: auto-schedule has booked it for the free
 * time in which the new work is done. Who adds a job is asked about those that are longer or their own.
 */
export function givesWay(
  booking: Stored<Booking>,
  { requested_until }: { requested_until: string | null },
  { service_type_key: service, keeps = [], starts, asked = [], isAdded }: NewWork,
): boolean {
  const { id, free_time, end_date_no_later_than: last } = booking;
  const [former, next] = [findService(booking.service_type_key), findService(service)];
  if (!free_time || keeps.includes(id) || former.category !== next.category) return false;
  const isAsLong = former.duration_in_minutes <= next.duration_in_minutes;
  if (!(isAdded ? isAsLong && isAutomatic(booking) : isAsLong || requested_until)) return false;
  const isSoon = (day: string) =>
    day <= last || minuteOf(day) - minuteOf(free_time.from.slice(0, 10)) <= longestWait * 24 * 60;
  return starts.some(
    (start) => liesIn(free_time, service, start) && [start.slice(0, 10), ...asked].some(isSoon),
  );
}

/** Whether these days lie within its window. */
export const includes = (
  { start_date_no_earlier_than, end_date_no_later_than }: Window,
  first: string,
  last = first,
): boolean => start_date_no_earlier_than <= first && last <= end_date_no_later_than;
