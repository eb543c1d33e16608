import type { BookingFormAnswer } from '../../services/booking-payloads';
import type { OriginalJobData } from '../../shared/book-job-params';

export interface RequestJobParams {
  /** Without it, the current property. */
  address?: { id: number };
  /** The category. Without it that of the given service, else cleaning. */
  serviceTypeId?: number;
  /** The service to start on, by either name; else the first. */
  serviceKey?: string;
  selectedService?: { key?: string };
  /** All services are listed at first. */
  cameFromBookOrRequest?: boolean;
  /** The booking began with one of the account's own pros: no card is asked for. */
  isPrivateFlow?: boolean;
  /** The job that the request replaces. Its note and its answers are filled in. */
  bookingId?: number;
  /** With both, the note and the answers are those of this job. */
  isRescheduling?: boolean;
  originalJobData?: OriginalJobData;
  /** "MM-dd-yyyy": the day to start on, in place of today. */
  providedStartDate?: string;
  bookingFormAnswers?: BookingFormAnswer[];
  addsVeskPlus?: boolean;
}
