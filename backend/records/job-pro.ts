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
   * What this pro comes for, in cents, where that is not their part of the booking's price: they have quoted it, or a
   * private pro has a rate. Null where it is told after the job.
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

/** The fields of a job that tell how many pros it needs. */
interface Staffed {
  id: number;
  pros_needed: number;
  is_private: boolean;
}

/** How many pros the job still lacks. A private pro who has it brings their own helpers. */
export function prosLacking(store: Store, account: number, job: Staffed): number {
  const { length } = sharesOf(store, account, job);
  return job.is_private && length ? 0 : Math.max(0, job.pros_needed - length);
}

/**
 * What the job costs with its pros, in cents, or with these while so many others are sought: they come for their part of
 * the booking's price.
 */
export function quotedPrice(
  store: Store,
  account: number,
  job: Staffed & { booking_id: number },
  pros: Pick<JobPro, 'rate'>[] = sharesOf(store, account, job),
  sought = prosLacking(store, account, job),
): number | null {
  const { price } = bookingOf(store, account, job);
  const usual = price && price / job.pros_needed;
  const rates = [...pros.map(({ rate = usual }) => rate), ...Array.from({ length: sought }, () => usual)];
  const known = rates.filter((rate) => rate !== null);
  return known.length ? Math.round(known.reduce((sum, rate) => sum + rate)) : null;
}

/**
 * The shares of the pros who dropped out of the job, the last to leave at the end. Pros whom the customer replaced did not
 * drop out.
 */
export const lostSharesOf = (store: Store, account: number, job: { id: number }): Stored<JobPro>[] =>
  store
    .where(jobPros, account, 'job_id', job.id)
    .filter(({ left }) => left && left.cause !== 'replaced')
    .sort((a, b) => (a.left?.at ?? '').localeCompare(b.left?.at ?? ''));

/** Who does the job: the id of each pro's share, and the pro. */
export const prosOf = ({ store, account }: Reader, job: { id: number }) =>
  sharesOf(store, account.id, job).flatMap(({ id, homekeeper_id }) => {
    const pro = findPro(store, account.id, homekeeper_id);
    return pro ? [{ id, homekeeper: { id: pro.id, name: pro.name } }] : [];
  });
