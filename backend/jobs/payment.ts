import type { BackEnd } from '../http.ts';
import { paidFor } from '../money/ledger.ts';
import { giveBack, pay, type Payment } from '../money/paying.ts';
import { accounts } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { bookingOf, bookings, type Booking } from '../records/booking.ts';
import { quotedPrice, sharesOf, type JobPro } from '../records/job-pro.ts';
import { isCancelled, isSettled, type Job } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { findPro } from '../records/pro.ts';
import { billingType } from '../records/price.ts';
import { findService } from '../records/service.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { todayAt } from './times.ts';

export type ChargeOptions = Pick<Payment, 'unattended'>;

/** The shares of the pros whom the platform pays. Private pros send a bill instead, even if they only help out. */
export const paidSharesOf = (store: Store, account: number, job: Stored<Job>): Stored<JobPro>[] =>
  sharesOf(store, account, job).filter(
    ({ homekeeper_id }) => !findPro(store, account, homekeeper_id)?.is_private,
  );

/**
 * What the job costs with the platform, in cents. `sought` says how many free places count, by default all. If a pro
 * came with a quote, a free place costs nothing until it is taken.
 */
export function chargedPrice(store: Store, account: number, job: Stored<Job>, sought?: number): number {
  const pros = paidSharesOf(store, account, job);
  const counted = pros.some(({ rate }) => rate !== undefined) ? 0 : sought;
  return job.is_private ? 0 : (quotedPrice(store, account, job, pros, counted) ?? 0);
}

/** The part of the job's cost that is not paid yet, in cents. Negative if too much was paid. */
function openAmount({ store }: Pick<BackEnd, 'store'>, account: number, job: Stored<Job>): number {
  const cost = isCancelled(job) ? 0 : chargedPrice(store, account, job);
  return cost - paidFor(store, account, { purpose: 'job', job_id: job.id });
}

/**
 * Charges the open part of a job's price, so never twice. A private pro's job costs nothing here. Money that was
 * returned for a settled job stays with the customer.
 */
export function chargeJob(backEnd: BackEnd, account: number, job: Stored<Job>, options: ChargeOptions): void {
  if (isSettled(job)) return;
  const amount = openAmount(backEnd, account, job);
  if (amount > 0) pay(backEnd, account, { purpose: 'job', job_id: job.id, amount, ...options });
}

/**
 * Sets the price of a job that was just booked, moved or accepted: a job for today costs more. Then charges it, unless
 * the account pays after its jobs, the service has no list price, or it is a later job of a plan.
 */
export function chargeAhead(
  backEnd: BackEnd,
  account: number,
  job: Stored<Job>,
  options: ChargeOptions = {},
): void {
  const { store } = backEnd;
  const booking = bookingOf(store, account, job);
  const property = store.get(addresses, account, job.address_id);
  if (booking.same_day_price && !job.is_private && property && job.date === todayAt(property)) {
    store.update(bookings, account, booking.id, { price: booking.same_day_price });
  }
  chargeAgreed(backEnd, account, job, options);
}

/** Like `chargeAhead`, but at the price agreed earlier, for example if a substitute comes today. */
export function chargeAgreed(
  backEnd: BackEnd,
  account: number,
  job: Stored<Job>,
  options: ChargeOptions,
): void {
  const { store } = backEnd;
  const { type } = store.get(accounts, platform, account)?.billing.charge ?? {};
  const isDueLater =
    billingType(findService(job.service_type_key)) === 'price_later' ||
    isLaterJob(store, account, bookingOf(store, account, job));
  if (type === 'before_cleaning' && !isDueLater) chargeJob(backEnd, account, job, options);
}

function isLaterJob(store: Store, account: number, { id, plan_id }: Stored<Booking>): boolean {
  if (!plan_id || store.get(plans, account, plan_id)?.plan_frequency === 'once') return false;
  return store.where(bookings, account, 'plan_id', plan_id)[0]?.id !== id;
}

/** Returns what was paid beyond the job's cost: after a cancellation, at a lower price, or if a private pro comes. */
export function returnExcess(backEnd: Pick<BackEnd, 'store'>, account: number, job: Stored<Job>): void {
  const amount = -openAmount(backEnd, account, job);
  if (amount > 0) giveBack(backEnd, account, { purpose: 'job', job_id: job.id, amount });
}
