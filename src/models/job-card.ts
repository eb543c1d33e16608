import type { ActivityTimeline } from './activity-timeline';
import type { AvailabilityRequest } from './availability-request';
import type { JobProgress } from './job-progress';
import type { JobPro } from './job-pro';
import type { ServiceTypeDetails } from './service-type-details';
import type { WaterfallHistoryEntry } from './waterfall-history-entry';

export type JobCardTemplate =
  | 'cleaning'
  | 'job_request'
  | 'pending_availability_request'
  | 'guest_reservations'
  | 'feedback'
  | 'address_alerts'
  | 'pending_coops'
  | 'cleaning_options_only';

/** A card in the list of what is to come at a property. Its kind decides what `template_data` holds. */
export interface JobCard {
  /** The kind and the record's id, joined by "-": "guest_reservation-812". */
  id: string;
  template: JobCardTemplate;
  template_data: Partial<CardStay> & {
    job?: CardJob;
    booking?: CardBooking;
    /** The first pro is the one that the card is about. */
    homekeepers?: JobPro[];
    potential_homekeepers?: PotentialPro[];
    updates?: { id: number; text?: { action?: string }[] }[];
    scenario_type?: string;
    scenario_name?: string;
    job_request_status?: string;
    notification_history?: WaterfallHistoryEntry[];
    activity_timelines?: ActivityTimeline[];
    options?: { action: string; icon?: string }[];

    // Only for a pro request.
    availability_request?: AvailabilityRequest;
    /** "pending" or "countered". */
    request_type?: string;
    homekeeper?: { id?: number; homekeeper_name: string } | null;

    // Only for an alert.
    alert_data?: { dates: string[] };
  };
}

/** What only the card of a guest's stay has. */
export interface CardStay {
  address: { id: number; address1: string };
  check_in_date: string;
  check_out_date: string;
  check_out_time: string | null;
  status: string;
}

export interface CardJob {
  id: number;
  start_datetime_local?: string;
  job_progress?: JobProgress | null;
  type?: { name: string };
  service_type_details?: ServiceTypeDetails | null;
  icon_url?: string | null;
  is_private?: boolean;
  allowed_actions?: string[];
}

export interface CardBooking {
  id: number;
  plan_id?: number | null;
  /** Whether auto-schedule has booked the job. */
  is_automatic?: boolean;
  /** In cents. */
  price?: number | null;
  /** In cents: what it costs to cancel the job now. */
  cancellation_fee?: number;
  bookable_service?: ServiceTypeDetails | null;
  service_type_details?: ServiceTypeDetails | null;
  has_homekeeper_bids?: boolean;
  /** The window of a job request: "yyyy-MM-dd" and "HH:mm", at the property. */
  start_date_no_earlier_than: string;
  start_time_no_earlier_than: string;
  end_date_no_later_than: string;
  end_time_no_later_than: string;
}

/** A pro who was asked to take the job, or bids for it. */
export interface PotentialPro {
  id?: number;
  first_name?: string | null;
  last_name?: string | null;
  /** The pro's bid, in cents. */
  amount?: number | null;
  /** "declined_by_homekeeper", "accepted_by_customer" while the pro has yet to confirm, "accepted_by_both" … */
  status?: string;
}
