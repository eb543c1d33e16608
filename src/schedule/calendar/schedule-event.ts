import type { AvailabilityRequest } from '~/models/availability-request';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import type { JobStatusData } from '../shared/job-status';
import type { PeriodRange } from './calendar-dates';

/** All that an event knows of its property. Door notes and passwords stay out of it. */
export interface EventAddress {
  id: number;
  /** As `buildAddressName` has it. */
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
  /** The days that it covers on the schedule, "yyyy-MM-dd". */
  startDate: string;
  endDate: string;
}

export interface JobEvent extends EventBase {
  kind: 'job';
  object: CalendarJob;
  /** "9:00am". */
  time: string;
  status: JobStatusData | undefined;
  /** Of all its pros, joined by ", ". */
  homekeeperNames: string;
  /** The proposed pro's name, else the first pro's initials. */
  homekeeperName: string;
  serviceCategory: string;
  isPrivate: boolean;
  isJobRequest: boolean;
  /** The time window: "yyyy-MM-dd" and "9:00am", each empty when it is missing. */
  booking: {
    id: number;
    startDateNoEarlierThan: string;
    startTimeNoEarlierThan: string;
    endDateNoLaterThan: string;
    endTimeNoLaterThan: string;
  };
}

/** Its `startDate` and `endDate` are cut to the period that is shown. */
export interface ReservationEvent extends EventBase {
  kind: 'reservation';
  object: CalendarReservation;
  /** Check-in and check-out. */
  period: PeriodRange;
  /** "4:00pm"; empty when it is not known. */
  checkInTime: string;
  checkOutTime: string;
}

/** It stands on the next of its days; its dates are empty once they have all passed. */
export interface RequestEvent extends EventBase {
  kind: 'request';
  object: AvailabilityRequest;
  status: JobStatusData | undefined;
  serviceCategory: string;
  /** For each requested day: "Mar 27" and "8:00am - 11:00am". */
  parsedRequestTimes: { date: string; times: string }[];
  /** The times are those that the pro has proposed. */
  isCountered: boolean;
}

export type ScheduleEvent = JobEvent | ReservationEvent | RequestEvent;
