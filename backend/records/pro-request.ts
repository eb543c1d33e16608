import { fail } from '../http.ts';
import { kind, type Store, type Stored } from '../store.ts';
import { isSameTurnover, staysBeside, type Booking } from './booking.ts';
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
 * Whether the pro is asked for this job, too: the request names it, or it is what auto-schedule has booked between two
 * guests.
 */
export function isForJob(
  { frequency, request_times, service_type_key: service, replaces }: ProRequest,
  booking: Stored<Booking>,
  job: Job,
): boolean {
  if (replaces.includes(booking.id)) return true;
  const days = request_times.map(({ date }) => date);
  if (frequency !== 'once' || staysBeside(booking, job, days)) return false;
  return request_times.some(({ date, times }) =>
    times.some((time) => isSameTurnover(booking, service, `${date}T${time}`)),
  );
}
