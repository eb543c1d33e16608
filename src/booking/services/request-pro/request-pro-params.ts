import type { Replaced } from '../../shared/sending/booking-draft';
import type { BookingFormAnswer, RequestTimeBlock } from '../booking-payloads';
import type { BookingType } from '../booking-types';
import type { Frequency } from '../frequencies';

export interface RequestProParams {
  /** By default the current property. */
  address?: { id: number };
  /** The id may be the value of a filter: "homekeeper:" and the id. */
  pro: { id: number | string };
  /** By default all services of a private pro, and for other pros those of the same kind as the given service. */
  categoryId?: number;
  /** The choices to start with. The page keeps the person's own under the same names. */
  serviceKey?: string;
  frequency?: Frequency;
  requestDays?: RequestTimeBlock[];
  bookingFormAnswers?: BookingFormAnswer[];
  /** Set for a single job, without a choice of frequency. */
  addingOneTimeJob?: boolean;
  /** The day that is ticked at first, as "MM-dd-yyyy". By default today. */
  providedStartDate?: string;
  bookingType?: BookingType;
  addsVeskPlus?: boolean;
  cameFromBookJob?: boolean;
  cameFromEditRequest?: boolean;
  /** The request that the new one replaces. */
  availabilityRequestId?: number;
  /** The job or plan that is to move to the requested time. */
  replaces?: Replaced;
  /** The key of the replaced request's service. */
  serviceType?: string;
}
