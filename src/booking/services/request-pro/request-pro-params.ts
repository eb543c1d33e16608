import type { Replaced } from '../../shared/sending/booking-draft';
import type { BookingFormAnswer, RequestTimeBlock } from '../booking-payloads';
import type { BookingType } from '../booking-types';
import type { Frequency } from '../frequencies';

export interface RequestProParams {
  /** Without it, the current property. */
  address?: { id: number };
  /** The id may be a filter's value, "homekeeper:" and the id. */
  pro: { id: number | string };
  /** Without it, all of a private pro's services, and of another pro's those of the given service's kind. */
  categoryId?: number;
  /** To start on. The page keeps its own choices under the same names. */
  serviceKey?: string;
  frequency?: Frequency;
  requestDays?: RequestTimeBlock[];
  bookingFormAnswers?: BookingFormAnswer[];
  /** There is no choice of frequency. */
  addingOneTimeJob?: boolean;
  /** "MM-dd-yyyy": the day that is ticked at first, in place of today. */
  providedStartDate?: string;
  bookingType?: BookingType;
  addsVeskPlus?: boolean;
  cameFromBookJob?: boolean;
  cameFromEditRequest?: boolean;
  /** The request that the new one replaces. */
  availabilityRequestId?: number;
  /** The job or plan that is to move to the requested time. */
  replaces?: Replaced;
  /** The key of that request's service. */
  serviceType?: string;
}
