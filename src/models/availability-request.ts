import type { JobProgress } from './job-progress';
import type { ServiceTypeDetails } from './service-type-details';

/** A pro request: asks a single pro to do a job, at one of several times. */
export interface AvailabilityRequest {
  id: number;
  address_id: number;
  /** "once", or how often the job is to repeat. */
  frequency: string;
  service_type_details: ServiceTypeDetails;
  request_times?: RequestedDay[];
  status?: string;
  request_type?: string;
  /** "homekeeper" if the pro has proposed the times. */
  initiated_by?: string;
  job_progress?: JobProgress | null;
  homekeeper?: { id: number; name: string } | null;
  /** These jobs end if the requested job is booked. */
  replaced_booking_ids?: number[];
}

/** "yyyy-MM-dd" and "HH:mm", at the property. The calendar sends `requested_times`, a card `times`. */
export interface RequestedDay {
  date: string;
  times?: string[];
  requested_times?: string[];
  /** In cents: what is charged for a job on that day. Null for a private pro, who is paid directly. */
  price?: number | null;
}
