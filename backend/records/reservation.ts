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
  status: 'active' | 'inactivated_after_check_in';
  /** "Add Manually" for one that a user entered. */
  source_type_name: string;
  /** The record as its source sent it. */
  source_data: Record<string, unknown> | null;
  custom_fields: Record<string, string | number | boolean | null>;
  /** What was switched for this stay, by service key. Otherwise the property's setting holds. */
  automatic_booking: Record<string, boolean>;
}

export const reservations = kind<Reservation>('reservation');
