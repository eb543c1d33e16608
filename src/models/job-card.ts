import type { ActivityTimeline } from './activity-timeline';
import type { AvailabilityRequest } from './availability-request';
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

/** One card in the list of what is to come at a property. The kind of card decides what its data hold. */
export interface JobCard {
  /** The kind and the record's id, joined by "-": "guest_reservation-812". */
  id: string;
  template: JobCardTemplate;
  template_data: {
    job?: {
      id: number;
      start_datetime_local?: string;
      service_type_details?: ServiceTypeDetails;
      type?: { name: string };
    };
    booking?: { id: number; plan_id?: number | null };
    homekeepers?: { id: number; name: string }[];
    scenario_type?: string;
    scenario_name?: string;
    job_request_status?: string;
    notification_history?: WaterfallHistoryEntry[];
    activity_timelines?: ActivityTimeline[];
    options?: { action: string; icon?: string }[];

    // Of a pro request.
    availability_request?: AvailabilityRequest;

    // Of a guest's stay.
    address?: { id: number; address1: string };
    check_in_date?: string;
    check_out_date?: string;
    check_out_time?: string | null;
  };
}
