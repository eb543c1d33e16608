import { fail } from '../http.ts';
import { kind, type Store, type Stored } from '../store.ts';
import { givesWay, type Booking } from './booking.ts';
import type { FormAnswer } from './form-answer.ts';
import type { Job } from './job.ts';
import type { Frequency } from './plan.ts';

/** The possible starts on one day, as "HH:mm" at the property. */
export interface RequestedDay {
  date: string;
  times: string[];
}

/** The question to one pro whether they can come at one of several times. There is no job until one is agreed. */
export interface ProRequest {
  address_id: number;
  homekeeper_id: number;
  service_type_key: string;
  frequency: Frequency;
  /** The customer's times; once it is countered, the pro's. */
  request_times: RequestedDay[];
  status: 'pending' | 'countered' | 'accepted' | 'rejected' | 'cancelled';
  /** Of each job, in cents. */
  price: number | null;
  same_day_price: number | null;
  answers: FormAnswer[];
  /** The bookings whose place its jobs take. */
  replaces: number[];
  /** Their plan, where it is moved as a whole. */
  replaced_plan_id?: number | null | undefined;
  /** The bookings that the customer wants to keep beside them. */
  keeps?: number[];
  booked_by: string | null;
}

export const proRequests = kind<ProRequest>('pro-request');

export const isUnanswered = ({ status }: ProRequest): boolean =>
  status === 'pending' || status === 'countered';

/** What has come of the request is a job. */
export function refuseBooked({ status }: ProRequest): void {
  if (status === 'accepted') fail(422, 'This request has already been booked. Please skip its job instead.');
}

/** Those that were answered stay as they are. */
export function withdrawProRequests(
  store: Store,
  account: number,
  requests: readonly Stored<ProRequest>[],
): void {
  for (const { id } of requests.filter(isUnanswered))
    store.update(proRequests, account, id, { status: 'cancelled' });
}

/**
 * Whether the pro is asked for this job, too: the request names it, or it would give way to what comes of the request.
 */
export function isForJob(request: ProRequest, booking: Stored<Booking>, job: Job): boolean {
  const { replaces, frequency, request_times } = request;
  if (replaces.includes(booking.id)) return true;
  const starts = request_times.flatMap(({ date, times }) => times.map((time) => `${date}T${time}`));
  return frequency === 'once' && givesWay(booking, job, { ...request, starts, isAdded: !replaces.length });
}
