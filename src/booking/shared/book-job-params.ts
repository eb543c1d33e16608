import type { RequestWindow } from '../services/booking-payloads';
import type { BookingType } from '../services/booking-types';
import type { ProFilterOption } from './book-job-service';

/** What the opener of a booking knows already. The page that follows gets all of it. */
export interface BookJobParams {
  /** Only the id travels. Without it, the current property. */
  address?: { id: number };
  /** "add_job" unless it is given. */
  bookingType?: BookingType;
  /** What is being rescheduled. */
  jobId?: number;
  bookingId?: number;
  planId?: number;
  /** The plan that is being rescheduled, as it stands, with its booking if it is one: select-category starts with it. */
  movedPlan?: { frequency: string; serviceKey?: string; bookingId?: number };
  /** Of a sign-up: "private" books the pro `hkId`, whose link the person came by. */
  flowType?: 'private' | 'normal' | 'rental';
  hkId?: number;
  /** Start on the pro `hkId`. */
  filterByPro?: boolean;
  /** Start on the first pro option, not on the account's usual one. */
  shouldNotDefaultToLastPro?: boolean;
  /** The pro options to offer, where the opener has narrowed them. */
  pros?: ProFilterOption[];
  /** Cleaning unless it is given. */
  categoryId?: number;
  categoryHeader?: string;
  /** The key of the service to start on. */
  defaultBookingKey?: string;
  /** The same, as a pro's page and a proposal name it. */
  bookingKey?: string;
  /** Record a job of a private pro instead of booking one. */
  isLoggingJob?: boolean;
  /** The last step of a sign-up. */
  isSelfBooking?: boolean;
  /** An existing job or request is edited. */
  isRescheduling?: boolean;
  originalJobData?: OriginalJobData;
  /** "MM-dd-yyyy": the day that was chosen on the schedule. */
  providedStartDate?: string;
  /** Such as "9:00am": chosen where it is offered. */
  providedStartTime?: string;
  /** "MM-dd-yyyy": the day that select-category starts on. */
  date?: string;
  /** Send a new single job, although the type is a reschedule. */
  shouldInsteadAddJob?: boolean;
  /** Set by the test page, which then does not come again. */
  pageVariant?: string;
  /** The pro whose page started the booking. */
  selectedPro?: { id?: number; is_private?: boolean; homekeeper?: { id: number } };
  /** Opens select-category on this tab, for every kind of account. */
  selectedTab?: 'request' | 'assign';
  /** The page is called "Find New Pro". */
  isFindingPro?: boolean;
  isPrivatePro?: boolean;
  proFirstName?: string;
}

/** The job that is being rescheduled. */
export interface OriginalJobData {
  /** The id of its category. */
  serviceType?: number;
  serviceKey?: string;
  originalDate?: string;
  originalTime?: string;
  /** Ids. */
  originalPro?: number;
  originalAddress?: number;
  originalBookingId?: number;
  originalPlanId?: number;
  originalJobNotes?: { type: string; text?: string | null }[];
  /** It was only requested, within this window. */
  originalWindow?: RequestWindow;
  /** Nobody had it when the person set out to move it. */
  lacksPro?: boolean;
}
