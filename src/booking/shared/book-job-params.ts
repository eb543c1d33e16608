import type { ProFilterOption } from '~/models/pro-filter-option';
import type { RequestWindow } from '../services/booking-payloads';
import type { BookingType } from '../services/booking-types';

/** What the opener of a booking already knows. The next page gets all of it. */
export interface BookJobParams {
  /** Only the id is passed on. By default the current property. */
  address?: { id: number };
  /** By default "add_job". */
  bookingType?: BookingType;
  /** The work that is moved. */
  jobId?: number;
  bookingId?: number;
  planId?: number;
  /** The moved plan as it is now, with `bookingId` if only one job is to come. Select-category starts with it. */
  movedPlan?: { frequency: string; serviceKey?: string; bookingId?: number };
  /** How the person signed up. "private" means by the link of the pro `hkId`, whom they then book. */
  flowType?: 'private' | 'normal' | 'rental';
  hkId?: number;
  /** Whether to start with the pro `hkId`. */
  filterByPro?: boolean;
  /** Whether to start with the first pro option, not with the account's usual one. */
  shouldNotDefaultToLastPro?: boolean;
  /** The pro options to offer, if the opener has limited them. */
  pros?: ProFilterOption[];
  /** By default cleaning. */
  categoryId?: number;
  categoryHeader?: string;
  /** The key of the service to start with. */
  defaultBookingKey?: string;
  /** The name that a pro's page and a proposal use for `defaultBookingKey`. */
  bookingKey?: string;
  /** Whether a job of a private pro is logged instead of booked. */
  isLoggingJob?: boolean;
  /** Set if the booking is the last step of a sign-up. */
  isSelfBooking?: boolean;
  /** Whether an existing job or request is edited. */
  isRescheduling?: boolean;
  originalJobData?: OriginalJobData;
  /** The day that was chosen on the schedule, as "MM-dd-yyyy". */
  providedStartDate?: string;
  /** A time such as "9:00am", chosen if it is offered. */
  providedStartTime?: string;
  /** The first day on the select-category page, as "MM-dd-yyyy". */
  date?: string;
  /** Whether to send a new single job, even though the type is a reschedule. */
  shouldInsteadAddJob?: boolean;
  /** Set by the test page, so that it doesn't open again. */
  pageVariant?: string;
  /** The pro with whom select-category starts. */
  selectedPro?: { id?: number; is_private?: boolean; homekeeper?: { id: number } };
  /** Opens select-category on this tab, for every type of account. */
  selectedTab?: 'request' | 'assign';
  /** Whether the page is called "Find New Pro". */
  isFindingPro?: boolean;
  isPrivatePro?: boolean;
  proFirstName?: string;
}

/** The job that is moved. */
export interface OriginalJobData {
  /** The id of the job's category. */
  serviceType?: number;
  serviceKey?: string;
  originalDate?: string;
  originalTime?: string;
  /** The ids of pro, property, booking and plan. */
  originalPro?: number;
  originalAddress?: number;
  originalBookingId?: number;
  originalPlanId?: number;
  originalJobNotes?: { type: string; text?: string | null }[];
  /** The window of a job that was only requested. */
  originalWindow?: RequestWindow;
  /** Whether the job had no pro when the person began to move it. */
  lacksPro?: boolean;
}
