import { kind, type Reader, type Store, type Stored } from '../store.ts';
import { bookingOf } from './booking.ts';
import { findPro } from './pro.ts';

/** A pro's share of a job. It stays after the pro leaves, because moments and ratings refer to it. */
export interface JobPro {
  address_id: number;
  job_id: number;
  homekeeper_id: number;
  left: {
    at: string;
    cause: 'call_out' | 'no_show' | 'replaced';
    reason: string | null;
    /** The job's start when the pro dropped out. The job may have moved since. */
    date?: string;
    start_time?: string;
  } | null;
  /**
   * The pro's own price in cents: their quote, or a private pro's rate. Null if the pro names the price after the job.
   * If missing, the pro gets their part of the booking's price.
   */
  rate?: number | null;
  /** How long the work took, as the pro or the customer said. */
  reported_minutes: number | null;
  /** The customer's rating. A rated share has no feedback card any more. */
  feedback_type: 'positive' | 'negative' | null;
}

export const jobPros = kind<JobPro>('job-pro');

/** The shares of the pros who are on the job. */
export const sharesOf = (store: Store, account: number, job: { id: number }): Stored<JobPro>[] =>
  store.where(jobPros, account, 'job_id', job.id).filter((share) => !share.left);

/** Whether the job has ever had a pro, even if they have left. */
export const hasHadPro = (store: Store, account: number, job: { id: number }): boolean =>
  store.where(jobPros, account, 'job_id', job.id).length > 0;

/** The fields that decide how many pros a job needs. */
interface Staffed {
  id: number;
  pros_needed: number;
  is_private: boolean;
}

/** How many pros the job still needs. A private pro brings their own helpers. */
export function prosLacking(store: Store, account: number, job: Staffed): number {
  const { length } = sharesOf(store, account, job);
  return job.is_private && length ? 0 : Math.max(0, job.pros_needed - length);
}

/**
 * What the job costs in cents, by default with its present pros and free places. Each free place costs its part of the
 * booking's price.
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

/** The shares of pros who dropped out of the job, the last at the end. */
export const lostSharesOf = (store: Store, account: number, job: { id: number }): Stored<JobPro>[] =>
  store
    .where(jobPros, account, 'job_id', job.id)
    .filter(({ left }) => left && left.cause !== 'replaced')
    .sort((a, b) => (a.left?.at ?? '').localeCompare(b.left?.at ?? ''));

/** The job's pros, each with the id of their share. */
export const prosOf = ({ store, account }: Reader, job: { id: number }) =>
  sharesOf(store, account.id, job).flatMap(({ id, homekeeper_id }) => {
    const pro = findPro(store, account.id, homekeeper_id);
    return pro ? [{ id, homekeeper: { id: pro.id, name: pro.name } }] : [];
  });
