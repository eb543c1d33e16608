import type { AvailabilityRequest } from '~/models/availability-request';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import type { JobStatusData } from '../shared/job-status';
import type { PeriodRange } from './calendar-dates';

/** What an event knows of its property. Door notes and passwords are left out. */
export interface EventAddress {
  id: number;
  /** The name from `buildAddressName`. */
  name: string;
  address1: string;
  color: string | null;
  timezone: string | null;
}

interface EventBase {
  id: number;
  address: EventAddress;
  title: string;
  icon: string;
  /** The days that the event covers on the schedule, "yyyy-MM-dd". */
  startDate: string;
  endDate: string;
}

export interface JobEvent extends EventBase {
  kind: 'job';
  object: CalendarJob;
  /** "9:00am". */
  time: string;
  status: JobStatusData | undefined;
  /** The names of all pros, joined by ", ". */
  homekeeperNames: string;
  /** The proposed pro's name, or else the first pro's initials. */
  homekeeperName: string;
  serviceCategory: string;
  isPrivate: boolean;
  isJobRequest: boolean;
  /** The time window: "yyyy-MM-dd" and "9:00am". Missing values are empty. */
  booking: {
    id: number;
    startDateNoEarlierThan: string;
    startTimeNoEarlierThan: string;
    endDateNoLaterThan: string;
    endTimeNoLaterThan: string;
  };
}

/** A stay. Its `startDate` and `endDate` are cut to the shown period. */
export interface ReservationEvent extends EventBase {
  kind: 'reservation';
  object: CalendarReservation;
  /** The days of check-in and check-out. */
  period: PeriodRange;
  /** "4:00pm"; empty if it is not known. */
  checkInTime: string;
  checkOutTime: string;
}

/** A request to a pro. It stands on the next of its days. Once all have passed, its dates are empty. */
export interface RequestEvent extends EventBase {
  kind: 'request';
  object: AvailabilityRequest;
  status: JobStatusData | undefined;
  serviceCategory: string;
  /** Each requested day with its times: "Mar 27" and "8:00am - 11:00am". */
  parsedRequestTimes: { date: string; times: string }[];
  /** Whether the times are those that the pro has proposed. */
  isCountered: boolean;
}

export type ScheduleEvent = JobEvent | ReservationEvent | RequestEvent;
