import type { BackEnd } from '../http.ts';
import { paidFor } from '../money/ledger.ts';
import { giveBack, pay } from '../money/paying.ts';
import { accounts } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { bookingOf, bookings } from '../records/booking.ts';
import { findJob, type Job } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { todayAt } from './times.ts';

// When a job is paid for. Each function brings what was paid to the job's price, so none can charge twice.

type Occasion = { unattended?: boolean; at?: string | undefined };

/** A pro has the job now. Unless the account pays after, a single job and the first of a plan are charged. */
export function chargeAhead(backEnd: BackEnd, account: number, job_id: number, occasion: Occasion = {}): void {
  const { store } = backEnd;
  const job = findJob(store, account, job_id);
  const { id, same_day_price } = bookingOf(store, account, job);
  const property = store.get(addresses, account, job.address_id);
  if (same_day_price !== null) {
    // The price is settled by the first pro who takes the job; a substitute on the day itself costs no more.
    const isToday = !job.is_private && property && job.date === todayAt(property);
    store.update(bookings, account, id, { same_day_price: null, ...(isToday && { price: same_day_price }) });
  }
  if (isPaidAhead(store, account, job)) settle(backEnd, account, job, occasion);
}

/** The job is done, and whatever is still open is due. */
export const chargeAfter = (backEnd: BackEnd, account: number, job_id: number, at?: string): void =>
  settle(backEnd, account, findJob(backEnd.store, account, job_id), { unattended: true, at });

function isPaidAhead(store: Store, account: number, job: Stored<Job>): boolean {
  if (paidFor(store, account, { purpose: 'job', job_id: job.id })) return true;
  if (store.get(accounts, platform, account)?.billing.charge.type === 'after_cleaning') return false;
  const { plan_id } = bookingOf(store, account, job);
  if (!plan_id || store.get(plans, account, plan_id)?.plan_frequency === 'once') return true;
  const first = store
    .where(bookings, account, 'address_id', job.address_id)
    .find((booking) => booking.plan_id === plan_id);
  return first?.id === job.booking_id;
}

function settle(backEnd: BackEnd, account: number, job: Stored<Job>, { unattended, at }: Occasion): void {
  const use = { purpose: 'job', job_id: job.id, ...(at && { at }) } as const;
  const price = job.is_private ? 0 : (bookingOf(backEnd.store, account, job).price ?? 0);
  const open = price - paidFor(backEnd.store, account, { purpose: 'job', job_id: job.id });
  if (open > 0) pay(backEnd, account, { ...use, amount: open, unattended: !!unattended });
  if (open < 0) giveBack(backEnd, account, { ...use, amount: -open });
}
