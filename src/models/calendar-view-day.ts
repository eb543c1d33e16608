import type { AvailabilityRequest } from './availability-request';
import type { CalendarJob } from './calendar-job';
import type { CalendarReservation } from './calendar-reservation';

/** What happens at the properties on a day. Lists that weren't asked for are missing. */
export interface CalendarViewDay {
  /** "Mar 27, 2025". */
  date: string;
  jobs?: CalendarJob[];
  reservations?: CalendarReservation[];
  availability_requests?: AvailabilityRequest[];
}
