import { fail } from '../http.ts';
import { kind, type Store, type Stored } from '../store.ts';
import { givesWay, type Booking, type FreeTime } from './booking.ts';
import type { FormAnswer } from './form-answer.ts';
import type { Job } from './job.ts';
import type { Frequency } from './plan.ts';

/** The possible starts on one day, as "HH:mm" at the property. */
export interface RequestedDay {
  date: string;
  times: string[];
}

/** Asks one pro whether they can come at one of several times. There is no job until both sides agree on a time. */
export interface ProRequest {
  address_id: number;
  homekeeper_id: number;
  service_type_key: string;
  frequency: Frequency;
  /** The customer's times, or the pro's after a counter-offer. */
  request_times: RequestedDay[];
  status: 'pending' | 'countered' | 'accepted' | 'rejected' | 'cancelled';
  /** The price of each job, in cents. */
  price: number | null;
  same_day_price: number | null;
  answers: FormAnswer[];
  /** The bookings that the requested jobs replace. */
  replaces: number[];
  /** The free time of the replaced job when the pro was asked, if auto-schedule has booked that job. */
  free_time?: FreeTime | null | undefined;
  /** The plan that is replaced as a whole. */
  replaced_plan_id?: number | null | undefined;
  /** The bookings that the customer keeps beside the requested jobs. */
  keeps?: number[];
  booked_by: string | null;
}

export const proRequests = kind<ProRequest>('pro-request');

export const isUnanswered = ({ status }: ProRequest): boolean =>
  status === 'pending' || status === 'countered';

export function refuseBooked({ status }: ProRequest): void {
  if (status === 'accepted') fail(422, 'This request has already been booked. Please skip its job instead.');
}

export function withdrawProRequests(
  store: Store,
  account: number,
  requests: readonly Stored<ProRequest>[],
): void {
  for (const { id } of requests.filter(isUnanswered))
    store.update(proRequests, account, id, { status: 'cancelled' });
}

/** Whether a request also asks for this job: the request names it, or the requested work would replace it. */
export function isForJob(request: ProRequest, booking: Stored<Booking>, job: Job): boolean {
  const { replaces, frequency, request_times } = request;
  if (replaces.includes(booking.id)) return true;
  const starts = request_times.flatMap(({ date, times }) => times.map((time) => `${date}T${time}`));
  return frequency === 'once' && givesWay(booking, job, { ...request, starts, isAdded: !replaces.length });
}
