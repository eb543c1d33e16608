import type { JobProgress } from './job-progress';
import type { ServiceTypeDetails } from './service-type-details';

/** A request to one pro, for one of several times. */
export interface AvailabilityRequest {
  id: number;
  address_id: number;
  /** "once", or how often the job is to repeat. */
  frequency: string;
  service_type_details: ServiceTypeDetails;
  /** "yyyy-MM-dd" and "HH:mm", at the property. The calendar sends `requested_times`, a card `times`. */
  request_times?: {
    date: string;
    times?: string[];
    requested_times?: string[];
    /** In cents: what is charged for a job on that day. None for a private pro, who is paid directly. */
    price?: number | null;
  }[];
  status?: string;
  request_type?: string;
  /** "homekeeper" when the times are those that the pro has proposed. */
  initiated_by?: string;
  job_progress?: JobProgress | null;
  homekeeper?: { id: number; name: string } | null;
  /** The jobs that end if it is booked. */
  replaced_booking_ids?: number[];
}
