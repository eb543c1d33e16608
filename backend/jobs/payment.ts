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

/** The shares of the pros whom the platform pays. A private pro sends a bill, also one who only helps out. */
export const paidSharesOf = (store: Store, account: number, job: Stored<Job>): Stored<JobPro>[] =>
  sharesOf(store, account, job).filter(
    ({ homekeeper_id }) => !findPro(store, account, homekeeper_id)?.is_private,
  );

/**
 * What the job costs with the platform, in cents: with all pros that are still sought, or with this many of them. Beside a
 * quote, a place that nobody has yet is paid once it is taken.
 */
export function chargedPrice(store: Store, account: number, job: Stored<Job>, sought?: number): number {
  const pros = paidSharesOf(store, account, job);
  const unpaid = pros.some(({ rate }) => rate !== undefined) ? 0 : sought;
  return job.is_private ? 0 : (quotedPrice(store, account, job, pros, unpaid) ?? 0);
}

/** What the job costs beyond what was paid for it, in cents; negative when too much was. */
function openAmount({ store }: Pick<BackEnd, 'store'>, account: number, job: Stored<Job>): number {
  const cost = isCancelled(job) ? 0 : chargedPrice(store, account, job);
  return cost - paidFor(store, account, { purpose: 'job', job_id: job.id });
}

/**
 * Charges what is still open of a job's price, so never twice. A private pro's job costs nothing here, and what was
 * given back of one that is settled stays with the customer.
 */
export function chargeJob(backEnd: BackEnd, account: number, job: Stored<Job>, options: ChargeOptions): void {
  if (isSettled(job)) return;
  const amount = openAmount(backEnd, account, job);
  if (amount > 0) pay(backEnd, account, { purpose: 'job', job_id: job.id, amount, ...options });
}

/**
 * A job has been booked, moved or accepted, which settles its price: a job for today costs more.
 * It is charged now, unless the account pays after its jobs, only a quote priced it, or it is a later job of a plan.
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

/** The same at the price that was agreed before, as for a substitute who comes today. */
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

/** Returns what was paid beyond what the job costs now: after a cancellation, a lower price, a private pro. */
export function returnExcess(backEnd: Pick<BackEnd, 'store'>, account: number, job: Stored<Job>): void {
  const amount = -openAmount(backEnd, account, job);
  if (amount > 0) giveBack(backEnd, account, { purpose: 'job', job_id: job.id, amount });
}
