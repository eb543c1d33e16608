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
}

export const reservations = kind<Reservation>('reservation');
