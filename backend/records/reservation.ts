import { kind } from '../store.ts';

/** A guest's stay. */
export interface Reservation {
  address_id: number;
  check_in_date: string;
  check_out_date: string;
  check_in_time: string | null;
  check_out_time: string | null;
  total_guests: number | null;
  total_adults: number | null;
  total_children: number | null;
  total_infants: number | null;
  total_pets: number | null;
  /** Calendars leave out "inactive" stays, but show stays that ended after the guest's arrival, with their jobs. */
  status: 'active' | 'inactive' | 'inactivated_after_check_in';
  /** The source that reported the stay. `external_id` is the stay's id there. */
  source_id: number | null;
  external_id: string | null;
  /** "Add Manually" if a user has entered the stay. */
  source_type_name: string;
  /** The record as the source has sent it. */
  source_data: Record<string, unknown> | null;
  custom_fields: Record<string, string | number | boolean | null>;
  /** The keys in `custom_fields` that the source's mappings have filled. */
  mapped_keys: string[];
  /** False for services that are not booked after this stay, by key. All others follow the property's setting. */
  automatic_booking: Record<string, boolean>;
  /** When the dates last changed. */
  dates_changed_at: string;
  /** Whether the guest has left, and the counts of consumables are up to date. */
  checked_out?: boolean;
}

export const reservations = kind<Reservation>('reservation');

/** Entries with the same dates mean the same stay: two calendars may report it, or a calendar and the host. */
export const hasSameDates = (
  a: Pick<Reservation, 'check_in_date' | 'check_out_date'>,
  b: Pick<Reservation, 'check_in_date' | 'check_out_date'>,
): boolean => a.check_in_date === b.check_in_date && a.check_out_date === b.check_out_date;

/** Whether a site reports both stays with the same texts. Many sites do so for all guests, and for all blocked days. */
export const hasSameTexts = (
  a: Pick<Reservation, 'source_data'>,
  b: Pick<Reservation, 'source_data'>,
): boolean => ['summary', 'description'].every((text) => a.source_data?.[text] === b.source_data?.[text]);

// If a time is unknown, assumes that guests arrive as late or leave as early as possible.
export const arrivalOf = (stay: Pick<Reservation, 'check_in_date' | 'check_in_time'>): string =>
  `${stay.check_in_date}T${stay.check_in_time ?? '23:59'}`;
export const departureOf = (stay: Pick<Reservation, 'check_out_date' | 'check_out_time'>): string =>
  `${stay.check_out_date}T${stay.check_out_time ?? '00:00'}`;
