import type { ActivityTimeline, ActivityTimelineItem } from './activity-timeline';
import type { Address } from './address';
import type { PaymentPart } from './invoice';
import type { JobPro } from './job-pro';
import type { JobProgress } from './job-progress';
import type { ServiceTypeDetails } from './service-type-details';

/** A job, read by its id. */
export interface JobDetail {
  id: number;
  card_type: string;
  is_private: boolean;
  is_today: boolean;
  /** "active" for a plan that runs. */
  plan_state: string | null;
  plan_frequency: string;
  team_id: number | null;
  job: {
    id: number;
    address_id: number;
    address1: string;
    address2: string | null;
    city: string;
    zip: string;
    /** "yyyy-MM-dd" and "HH:mm", at the property. */
    date: string;
    start_time: string;
    start_datetime: string;
    start_datetime_local: string;
    job_progress: JobProgress | null;
    status: string;
    state: string;
    is_private: boolean;
    plan_id: number | null;
    /** The key of the service. */
    cleaning_service_type: string;
    service_type_details: ServiceTypeDetails;
  };
  booking: { id: number; plan_id: number | null; bookable_service: ServiceTypeDetails & { price: number } };
  address: Pick<
    Address,
    'id' | 'address_name' | 'address1' | 'address2' | 'city' | 'zip' | 'timezone' | 'latitude' | 'longitude'
  >;
  homekeepers: JobPro[];
  homekeeper_jobs: HomekeeperJob[];
  /** The last pros of a job that is cancelled or has lost its pro. */
  last_inactive_homekeepers: JobPro[];
  last_inactive_homekeeper_job: HomekeeperJob | null;
  activity_timelines: ActivityTimeline[];
  timeline: ActivityTimelineItem[];
  /** Only sent if it was asked for. Amounts are cents. */
  payment?: { cleaning_detail?: { payments?: PaymentPart[] } | null } | null;
}

/** A pro's share of a job. */
export interface HomekeeperJob {
  id: number;
  /** The pro's id. */
  user_id: number;
  homekeeper: JobPro;
  feedback_type: string | null;
  /** In minutes. */
  job_durations: { reported_by_homekeeper: number | null; from_start_to_end_moment: number | null };
}
