import type { ActivityTimeline } from './activity-timeline';
import type { JobBilling } from './job-billing';
import type { HomekeeperJob } from './job-detail';
import type { NewJobMedia } from './job-media';
import type { JobToDoRoom } from './job-to-do-room';
import type { Tip } from './tip';

/** What the public link to a past job shows. */
export interface SharedJob {
  job: {
    id: number;
    is_private: boolean;
    date: string;
    start_time: string;
    job?: { state?: string; city?: string | null; zip?: string | null };
    activity_timelines?: ActivityTimeline[];
  };
  address?: {
    /** The street line. */
    address?: string;
    unit?: string | null;
    address_name?: string | null;
    address1?: string;
    latitude?: number | null;
    longitude?: number | null;
  } | null;
  homekeepers?: { name: string; phone: string | null }[];
  service_type_details?: { name: string };
  homekeeper_job?: (Partial<Pick<HomekeeperJob, 'job_durations'>> & { tips?: Tip[] }) | null;
  rooms?: JobToDoRoom[];
  job_medias?: NewJobMedia[];
  billing_info?: Partial<Pick<JobBilling, 'full_paid' | 'details'>> | null;
}
