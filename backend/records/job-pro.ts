import { kind, type Reader, type Store, type Stored } from '../store.ts';
import { bookingOf } from './booking.ts';
import { findPro } from './pro.ts';

/** A pro's share of a job. It stays when the pro leaves, since moments and ratings point to it. */
export interface JobPro {
  address_id: number;
  job_id: number;
  homekeeper_id: number;
  left: {
    at: string;
    cause: 'call_out' | 'no_show' | 'replaced';
    reason: string | null;
    /** When the job was to begin that the pro dropped out of. It may have moved since. */
    date?: string;
    start_time?: string;
  } | null;
  /**
   * What this pro has quoted for their place, in cents: by an offer that was taken, or of a private pro the own rate. The
   * booking's price is for who comes without a quote, and for who takes over.
   */
  rate?: number | null;
  /** How long the work took by the pro's own word. */
  reported_minutes: number | null;
  /** The customer's rating; with it the share loses its feedback card. */
  feedback_type: 'positive' | 'negative' | null;
}

export const jobPros = kind<JobPro>('job-pro');

/** The shares of the pros who are on the job. */
export const sharesOf = (store: Store, account: number, job: { id: number }): Stored<JobPro>[] =>
  store.where(jobPros, account, 'job_id', job.id).filter((share) => !share.left);

/** Whether a pro has ever been on the job, also one who has left. */
export const hasHadPro = (store: Store, account: number, job: { id: number }): boolean =>
  store.where(jobPros, account, 'job_id', job.id).length > 0;

/** What the job costs with its pros, or with these, in cents. Beside a quote, a place that nobody has yet costs nothing. */
export function quotedPrice(
  store: Store,
  account: number,
  job: { id: number; booking_id: number; pros_needed: number },
  pros: Pick<JobPro, 'rate'>[] = sharesOf(store, account, job),
): number | null {
  const { price } = bookingOf(store, account, job);
  if (pros.every(({ rate }) => rate === undefined)) return price;
  const usual = price && Math.round(price / job.pros_needed);
  const known = pros.flatMap(({ rate = usual }) => rate ?? []);
  return known.length ? known.reduce((sum, rate) => sum + rate) : null;
}

/** The shares of the pros who dropped out of the job. Those whom the customer replaced did not. */
export const lostSharesOf = (store: Store, account: number, job: { id: number }): Stored<JobPro>[] =>
  store.where(jobPros, account, 'job_id', job.id).filter(({ left }) => left && left.cause !== 'replaced');

/** Who does the job: the id of each pro's share, and the pro. */
export const prosOf = ({ store, account }: Reader, job: { id: number }) =>
  sharesOf(store, account.id, job).flatMap(({ id, homekeeper_id }) => {
    const pro = findPro(store, account.id, homekeeper_id);
    return pro ? [{ id, homekeeper: { id: pro.id, name: pro.name } }] : [];
  });
