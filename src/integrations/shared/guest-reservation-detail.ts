import type { CustomValues } from '~/models/custom-values';
import type { NewGuestReservation } from './guest-reservation';

/** A guest's stay, with the state of auto-schedule for it. */
export interface GuestReservationDetail extends NewGuestReservation {
  id: number;
  /** "inactive" once the stay is cancelled. */
  state?: 'active' | 'inactive';
  guest_reservation_source_type?: { name: string } | null;
  /** "Add Manually" for a stay that was entered by hand. */
  source_type_name: string;
  /** The record as its source has sent it. */
  source_data: Record<string, unknown> | null;
  /** An entry for each service that may be booked after the stay. The screens read the first one for all. */
  automatic_booking_settings: { bookable_service_key: string; is_automatic_booking_enabled: boolean }[];
  automatic_booking_statuses: AutomaticBookingStatus[];
  custom_fields: CustomValues | null;
}

export interface AutomaticBookingStatus {
  key: string;
  text: string;
  metadata?: {
    /** With the key "booked", the stay's jobs; with "blocked_by_other_job", the jobs in the way. */
    booking_ids?: number[];
    overlapped_by_guest_reservation?: OverlappingStay | OverlappingStay[];
  } | null;
}

export type OverlappingStay = Pick<GuestReservationDetail, 'id' | 'check_in_date' | 'check_out_date'>;
