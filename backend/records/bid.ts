import { now } from '../clock.ts';
import { kind, type Store, type Stored } from '../store.ts';
import { bookingOf, fitsIn } from './booking.ts';
import { sharesOf } from './job-pro.ts';
import { isPast, type Job } from './job.ts';

export interface Offer {
  date: string;
  time: string;
  /** In cents. */
  amount: number;
}

/** A pro's quote for a place in a job: times with their prices. Each pro has at most one for a job. */
export interface Bid {
  address_id: number;
  job_id: number;
  homekeeper_id: number;
  offers: Offer[];
  notes: string | null;
  /** Whether the customer's yes books the offer. Otherwise the pro has to confirm it. */
  instant_booking: boolean;
  /** "times" means one price for all times, as older pro applications send it. */
  form: 'rates' | 'times';
  /** The offer that the customer accepted, and its state. A job has at most one for each place. */
  chosen:
    | (Offer & {
        status: 'accepted_by_customer' | 'accepted_by_both' | 'declined_by_homekeeper';
        /** Until this moment, no other pro is asked. */
        awaited_until?: string;
      })
    | null;
}

export const bids = kind<Bid>('bid');

export const bidsOf = (store: Store, account: number, job: { id: number }): Stored<Bid>[] =>
  store.where(bids, account, 'job_id', job.id);

/** The quote that the customer has accepted, while only its pro can take the job by confirming it. */
export const awaitedQuote = (
  store: Store,
  account: number,
  job: { id: number },
  besides?: number,
): Stored<Bid> | undefined =>
  bidsOf(store, account, job).find(
    ({ chosen, homekeeper_id }) =>
      homekeeper_id !== besides &&
      chosen?.status === 'accepted_by_customer' &&
      now() < (chosen.awaited_until ?? ''),
  );

/**
 * The offers that can still be accepted: in the future, and within the free time for which auto-schedule has booked the
 * job. In a job for two pros, the second must come when the first does.
 */
export function openOffers(
  store: Store,
  account: number,
  job: Stored<Job>,
  { offers, homekeeper_id }: Pick<Bid, 'offers' | 'homekeeper_id'>,
): Offer[] {
  const { address_id, service_type_key } = job;
  const { free_time } = bookingOf(store, account, job);
  const open = offers.filter(
    ({ date, time }) =>
      !isPast(store, account, { address_id, date, time }) &&
      (!free_time || fitsIn(free_time, service_type_key, `${date}T${time}`)),
  );
  if (job.pros_needed < 2) return open;
  const first = sharesOf(store, account, job).length
    ? { date: job.date, time: job.start_time }
    : awaitedQuote(store, account, job, homekeeper_id)?.chosen;
  return first ? open.filter(({ date, time }) => date === first.date && time === first.time) : open;
}
