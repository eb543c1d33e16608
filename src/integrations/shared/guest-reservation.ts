import type { CustomValues } from '~/models/custom-values';

/** A stay as people enter it. Dates are "yyyy-MM-dd" and times "HH:mm", at the property. */
export interface NewGuestReservation {
  address_id: number;
  check_in_date: string;
  check_in_time: string | null;
  check_out_date: string;
  check_out_time: string | null;
  total_guests: number | null;
  total_adults: number | null;
  total_children: number | null;
  total_pets: number | null;
  total_infants: number | null;
}

/** A guest's stay, as lists have it. */
export interface GuestReservation extends Omit<NewGuestReservation, 'address_id'> {
  id: number;
  address: {
    id: number;
    address_name: string | null;
    /** The same street line as `address1`. */
    address?: string | null;
    address1: string;
    zip: string | null;
  } | null;
  /** Named "Add Manually" for a stay that was entered by hand. */
  guest_reservation_source_type: { name: string } | null;
  custom_fields: CustomValues | null;
}

export interface ReservationFilters {
  address_id?: number;
  state?: 'active' | 'inactive';
}

/** Auto-schedule for several properties. It replaces their former settings. */
export interface AutomaticBookingChange {
  address_ids: number[];
  automatic_booking_enabled: boolean;
  booking_start_time_no_earlier_than: string;
  booking_end_time_no_later_than: string;
  max_days_to_perform_job_after_checkout: number;
  book_when_days_left_to_check_in_date_is_within: number;
  /** The keys, joined by ",". */
  bookable_service_keys: string;
}
