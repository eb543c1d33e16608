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

/** A fixed time, with the pros who come then. */
export interface Start {
  date: string;
  time: string;
  homekeeper_ids: number[];
}

/** What the customer asked for; the job is when it is done and by whom. */
export interface Booking extends Window {
  address_id: number;
  service_type_key: string;
  plan_id: number | null;
  /** The stay that it was booked for automatically. */
  reservation_id: number | null;
  /** In cents. Of a private pro's job it is only a quote, if there is one: they send bills. */
  price: number | null;
  /** What it costs instead when a pro takes it for the very day. */
  same_day_price: number | null;
  answers: FormAnswer[];
  /** Who had the job before it was offered anew, and the price that was agreed with them: they take it at that one. */
  former?: { homekeeper_ids: number[]; price: number | null } | null;
  /** When a substitute may come. */
  backup_times: { date: string; start_time: string }[];
  custom_fields: Record<string, string | number | boolean | null>;
  /** The checklist that was chosen for it; null for none. Without a choice it takes the default. */
  checklist_id?: number | null;
  /** Other work was booked in its place. */
  is_replaced?: boolean;
  /** The name of the user who booked it. */
  booked_by: string | null;
  created_at: string;
}

export const bookings = kind<Booking>('booking');

export const bookingOf = (store: Store, account: number, job: { booking_id: number }): Stored<Booking> =>
  store.get(bookings, account, job.booking_id) ?? fail(404, 'This job does not exist any more.');

export const windowOf = (booking: Window): Window => ({
  start_date_no_earlier_than: booking.start_date_no_earlier_than,
  start_time_no_earlier_than: booking.start_time_no_earlier_than,
  end_date_no_later_than: booking.end_date_no_later_than,
  end_time_no_later_than: booking.end_time_no_later_than,
});

/** Whether auto-schedule has booked it after a stay, for the same kind of work. */
export const isTurnover = ({ reservation_id, service_type_key }: Booking, service: string): boolean =>
  !!reservation_id && findService(service_type_key).category === findService(service).category;

/** Whether these days lie within its window. */
export const includes = (
  { start_date_no_earlier_than, end_date_no_later_than }: Window,
  first: string,
  last = first,
): boolean => start_date_no_earlier_than <= first && last <= end_date_no_later_than;
