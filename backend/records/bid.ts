import { now } from '../clock.ts';
import { kind, type Store, type Stored } from '../store.ts';

export interface Offer {
  date: string;
  time: string;
  /** In cents. */
  amount: number;
}

/** A pro's quote for a job that has no pro: times, each with its price. One for each pro and job. */
export interface Bid {
  address_id: number;
  job_id: number;
  homekeeper_id: number;
  offers: Offer[];
  notes: string | null;
  /** The customer's yes books it; else the pro has to confirm. */
  instant_booking: boolean;
  /** Older pro applications send a list of times with one price for all. */
  form: 'rates' | 'times';
  /** The offer that the customer took, and what became of it. At most one bid of a job has one. */
  chosen:
    | (Offer & {
        status: 'accepted_by_customer' | 'accepted_by_both' | 'declined_by_homekeeper';
        /** Until then nobody else is asked. */
        awaited_until?: string;
      })
    | null;
}

export const bids = kind<Bid>('bid');

export const bidsOf = (store: Store, account: number, job: { id: number }): Stored<Bid>[] =>
  store.where(bids, account, 'job_id', job.id);

/** The quote that the customer has taken, while its pro has the job to themselves to confirm it. */
export const awaitedQuote = (store: Store, account: number, job: { id: number }): Stored<Bid> | undefined =>
  bidsOf(store, account, job).find(
    ({ chosen }) => chosen?.status === 'accepted_by_customer' && now() < (chosen.awaited_until ?? ''),
  );
