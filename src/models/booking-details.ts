import type { ActivityTimeline } from './activity-timeline';
import type { Address } from './address';
import type { HomekeeperBid } from './homekeeper-bid';
import type { JobNote } from './job-note';
import type { JobPro } from './job-pro';
import type { JobProgress } from './job-progress';
import type { ServiceTypeDetails } from './service-type-details';
import type { WaterfallHistoryEntry } from './waterfall-history-entry';

/** A booking with all that the job page shows. */
export interface BookingDetails {
  booking: {
    id: number;
    address_id: number;
    plan_id: number | null;
    /** The booking that replaced this one when the job was moved. */
    successor_id?: number | null;
    /** Whether auto-schedule booked this job, or the job that it replaces, for the time between guests. */
    is_between_guests?: boolean;
    /** In cents. */
    price: number | null;
    /** In cents: what a job for two costs if only one pro comes, even if none is found yet. */
    price_with_one_pro?: number | null;
    /** In cents: what it costs to cancel the job now. */
    cancellation_fee?: number;
    task_list?: { id: number; title: string } | null;
    /** The time window, at the property. */
    start_date_no_earlier_than: string;
    start_time_no_earlier_than: string;
    end_date_no_later_than: string;
    end_time_no_later_than: string;
    current_job: {
      id: number;
      address_id: number;
      is_private: boolean;
      job_progress: JobProgress | null;
      start_time: string;
      start_datetime_local: string;
      /** A pro who is proposed, and not on the job yet, has no id. */
      homekeepers: (JobPro | ({ id: null } & Pick<JobPro, 'name' | 'first_name' | 'last_name'>))[];
    };
  };
  address: Address;
  service_type_details: ServiceTypeDetails;
  booking_notes: JobNote[];
  custom_fields: Record<string, string | number | boolean | null> | null;
  activity_timelines: ActivityTimeline[];
  /** An entry for each pass of the search for a pro. */
  waterfall_notification_history: { waterfall_notification_history: WaterfallHistoryEntry[] }[];
  job_request_status?: 'pending' | 'failed' | 'cancelled' | null;
  assignment_status: 'assigned' | 'partially_unassigned' | 'unassigned';
  current_issue: string | null;
  previously_assigned_pros: PreviousPro[];
  quotes: { quotes: HomekeeperBid[] };
  substitute_search: {
    status: 'initiated' | 'failed' | null;
    backup_times: { date: string; start_time: string; selected: boolean }[];
  };
}

/** A pro who has dropped out of the job. */
export interface PreviousPro {
  id: number;
  unassignment_reasons: {
    homekeeper: { id: number; first_name: string };
    cancellation_reason?: string | null;
    /** The customer has reported that the pro never came. */
    is_no_show?: boolean;
  }[];
}
