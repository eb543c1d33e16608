import type { BookingDetails } from '~/models/booking-details';
import type { JobDetail } from '~/models/job-detail';
import { displayAddressOf, serviceNameOf, withLastPros } from '../shared/past-job-facts';

/** Names the job by one of its two ids. */
export interface ShareJobParams {
  bookingId?: number;
  jobId?: number;
  /** Whether the job is past. */
  isPastJobLink?: boolean;
}

export interface SharedJobCard {
  bookingId: number;
  service: string;
  addressName: string;
  /** Date and time at the property. */
  start: string;
  pro: { first_name: string; last_name?: string | null; phone?: string | null } | undefined;
}

export function sharedJobCard(job: BookingDetails | JobDetail): SharedJobCard {
  const common = { bookingId: job.booking.id, addressName: displayAddressOf(job.address) };
  if ('job' in job) {
    const [pro] = withLastPros(job).homekeepers;
    return { ...common, service: serviceNameOf(job), start: `${job.job.date}T${job.job.start_time}`, pro };
  }
  const { start_datetime_local: start, homekeepers } = job.booking.current_job;
  return { ...common, service: job.service_type_details.name, start, pro: homekeepers[0] };
}
