import type { BookingFormAnswer } from '../../services/booking-payloads';
import type { OriginalJobData } from '../../shared/book-job-params';

export interface RequestJobParams {
  /** By default the current property. */
  address?: { id: number };
  /** The category. By default that of the given service, or else cleaning. */
  serviceTypeId?: number;
  /** The service to start with, in either field. By default the first. */
  serviceKey?: string;
  selectedService?: { key?: string };
  /** If set, all services are listed at first. */
  cameFromBookOrRequest?: boolean;
  /** Whether the booking began with a private pro. Then no card is asked for. */
  isPrivateFlow?: boolean;
  /** The job that the request replaces. Its note and answers are filled in. */
  bookingId?: number;
  /** If set, the note and the answers are those of the job in `originalJobData`. */
  isRescheduling?: boolean;
  originalJobData?: OriginalJobData;
  /** The first day, as "MM-dd-yyyy". By default tomorrow. */
  providedStartDate?: string;
  bookingFormAnswers?: BookingFormAnswer[];
  addsVeskPlus?: boolean;
}
