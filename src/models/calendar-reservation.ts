/** A guest's stay as the calendar view has it, once for each day that it touches. */
export interface CalendarReservation extends GuestCounts {
  id: number;
  address_id: number;
  /** "Mar 27, 2025", at the property. */
  check_in_date: string;
  check_out_date: string;
  /** "HH:mm", at the property. */
  check_in_time: string | null;
  check_out_time: string | null;
  timezone: string;
  /** Whether the guest arrives, stays or leaves on that day. */
  reservation_status: 'check_in' | 'stay' | 'check_out';
  /** The counts of guests once more. */
  details?: GuestCounts;
  /** The record as its source delivered it. */
  source_data?: Record<string, unknown> | null;
  /** Named "Add Manually" for a stay that was entered by hand. */
  guest_reservation_source_type?: { name: string };
}

export interface GuestCounts {
  total_guests: number | null;
  total_adults: number | null;
  total_children: number | null;
  total_pets: number | null;
  total_infants?: number | null;
}
