import { fail } from '../http.ts';
import { kind, type Store, type Stored } from '../store.ts';
import type { FormAnswer } from './form-answer.ts';
import { findService } from './service.ts';

/** From the earliest start to the latest finish, as dates and "HH:mm" at the property. */
export interface Window {
  start_date_no_earlier_than: string;
  start_time_no_earlier_than: string;
  end_date_no_later_than: string;
  end_time_no_later_than: string;
}

/** The earliest start and the latest finish, as "yyyy-MM-ddTHH:mm". */
export const limitsOf = (window: Window): [from: string, until: string] => [
  `${window.start_date_no_earlier_than}T${window.start_time_no_earlier_than}`,
  `${window.end_date_no_later_than}T${window.end_time_no_later_than}`,
];

/** The window between these limits, written as `limitsOf` returns them. */
export const windowBetween = (from: string, until: string): Window => ({
  start_date_no_earlier_than: from.slice(0, 10),
  start_time_no_earlier_than: from.slice(11),
  end_date_no_later_than: until.slice(0, 10),
  end_time_no_later_than: until.slice(11),
});

/** A fixed time, and the pros who come then. */
export interface Start {
  date: string;
  time: string;
  homekeeper_ids: number[];
  /** The price agreed with the pro, in cents, if it is neither the booking's price nor the pro's own rate. */
  rate?: number | null | undefined;
}

/** The time from a check-out to the next check-in, if there is one, as "yyyy-MM-ddTHH:mm" at the property. */
export interface FreeTime {
  from: string;
  until: string | null;
}

/** What the customer has asked for. The job says when the work is done, and by whom. */
export interface Booking extends Window {
  address_id: number;
  service_type_key: string;
  plan_id: number | null;
  /** The free time between guests, as last known, if auto-schedule booked this job or the job that it replaces. */
  free_time: FreeTime | null;
  /** The price with platform pros, in cents. A private pro's rate is in their share of the job. */
  price: number | null;
  /** The price if a platform pro takes the job for the same day. */
  same_day_price: number | null;
  answers: FormAnswer[];
  /** The pros who had the job before it was offered again, and its price then. They may take it at that price. */
  previous_offer?: { homekeeper_ids: number[]; price: number | null } | null;
  /** Other times at which a pro may come. */
  backup_times: { date: string; start_time: string }[];
  custom_fields: Record<string, string | number | boolean | null>;
  /** The chosen checklist, or null for none. Without a choice, the job uses the default list. */
  checklist_id?: number | null;
  /** Whether other work has replaced this booking. An open request may also be replaced by a pro request. */
  is_replaced?: boolean;
  /** The bookings of the same kind that the customer keeps beside this one. */
  keeps?: number[];
  /** The booking that has replaced this one. */
  successor_id?: number;
  /** The name of the user who has booked it. */
  booked_by: string | null;
  created_at: string;
}

export const bookings = kind<Booking>('booking');

export const bookingOf = (store: Store, account: number, job: { booking_id: number }): Stored<Booking> =>
  store.get(bookings, account, job.booking_id) ?? fail(404, 'This job does not exist any more.');

/** Removes these jobs' free time. Otherwise auto-schedule books no other job for it, even if they were cancelled. */
export function forgetFreeTime(store: Store, account: number, jobs: { booking_id: number }[]): void {
  for (const job of jobs) store.update(bookings, account, job.booking_id, { free_time: null });
}

/** The booking that replaces this booking now, however often the work was moved. */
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

/** Turns a date or time at a property into minutes, as if clocks were never changed. */
export const minuteOf = (local: string): number =>
  Date.parse(local.length > 10 ? `${local}Z` : local) / 60_000;

/**
 * Whether work with this start overlaps the free time: it ends after guests have left, and begins before the next
 * arrive.
 */
export const liesIn = ({ from, until }: FreeTime, service: string, start: string): boolean =>
  minuteOf(start) + findService(service).duration_in_minutes > minuteOf(from) &&
  (until === null || start < until);

/** Whether work with this start begins and ends within the free time. */
export const fitsIn = ({ from, until }: FreeTime, service: string, start: string): boolean =>
  from <= start &&
  (until === null || minuteOf(start) + findService(service).duration_in_minutes <= minuteOf(until));

/** Auto-schedule lets no cleaning wait for more days, so later work doesn't replace its jobs. */
const longestWait = 3;

/**
 * Whether auto-schedule has booked the job. A customer's job that replaces it also has a free time, but belongs to a
 * plan.
 */
export const isAutomatic = ({ free_time, plan_id }: Booking): boolean =>
  free_time !== null && plan_id === null;

/** New work that may replace a job. */
export interface NewWork extends Pick<Booking, 'service_type_key' | 'keeps'> {
  /** The possible starts, as "yyyy-MM-ddTHH:mm". */
  starts: string[];
  /** The days from which the pro could choose. */
  asked?: string[];
  /** Whether the customer has just added this single job. False if it was moved, or is already done or paid. */
  isAdded: boolean;
}

/**
 * Whether new work of the same kind replaces a job without a pro that the order doesn't name. It must be done in the
 * job's free time. If the job is longer or their own, customers who add work are asked instead.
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

export const includes = (
  { start_date_no_earlier_than, end_date_no_later_than }: Window,
  first: string,
  last = first,
): boolean => start_date_no_earlier_than <= first && last <= end_date_no_later_than;
