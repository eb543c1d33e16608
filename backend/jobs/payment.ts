import type { BackEnd } from '../http.ts';
import { paidFor } from '../money/ledger.ts';
import { giveBack, pay, type Payment } from '../money/paying.ts';
import { accounts } from '../records/account.ts';
import { bookingOf } from '../records/booking.ts';
import { isCancelled, type Job } from '../records/job.ts';
import { platform, type Stored } from '../store.ts';

export type Occasion = Pick<Payment, 'at' | 'unattended'>;

/** What the job costs beyond what was paid for it, in cents; negative when too much was. */
function openAmount({ store }: BackEnd, account: number, job: Stored<Job>): number {
  const cost = job.is_private || isCancelled(job) ? 0 : (bookingOf(store, account, job).price ?? 0);
  return cost - paidFor(store, account, { purpose: 'job', job_id: job.id });
}

/** Charges what is still open of a job's price, so never twice. A private pro's job costs nothing here. */
export function chargeJob(backEnd: BackEnd, account: number, job: Stored<Job>, occasion: Occasion): void {
  const amount = openAmount(backEnd, account, job);
  if (amount > 0) pay(backEnd, account, { purpose: 'job', job_id: job.id, amount, ...occasion });
}

/** A request is charged when it is accepted, unless the account pays after its jobs. */
export function chargeRequest(backEnd: BackEnd, account: number, job: Stored<Job>, occasion: Occasion): void {
  const { type } = backEnd.store.get(accounts, platform, account)?.billing.charge ?? {};
  if (type === 'before_cleaning') chargeJob(backEnd, account, job, occasion);
}

/** Returns what was paid beyond what the job costs now: after a cancellation, a lower price, a private pro. */
export function returnExcess(backEnd: BackEnd, account: number, job: Stored<Job>): void {
  const amount = -openAmount(backEnd, account, job);
  if (amount > 0) giveBack(backEnd, account, { purpose: 'job', job_id: job.id, amount });
}
