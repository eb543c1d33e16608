import type { Tip as ShownTip } from '../../src/models/tip.ts';
import { now, nowInMs } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { jobPros, sharesOf } from '../records/job-pro.ts';
import { findJob, isCancelled } from '../records/job.ts';
import { tips, type Tip } from '../records/tip.ts';
import type { Store } from '../store.ts';
import { giveBack, pay } from './paying.ts';

const pendingMs = 48 * 3_600_000;

type Extra = Pick<Tip, 'job_id' | 'homekeeper_job_id' | 'amount'>;

/** A tip can be changed for 48 hours after it was first given. */
const isPending = ({ category, created_at }: Tip) =>
  category === 'tip' && nowInMs() - Date.parse(created_at) < pendingMs;

/** A job's tips and parking money as they are sent. */
export const showTips = (store: Store, account: number, job: { id: number }): ShownTip[] =>
  store.where(tips, account, 'job_id', job.id).map((tip) => ({
    amount: tip.amount,
    homekeeper_job_id: tip.homekeeper_job_id,
    category: tip.category,
    status: isPending(tip) ? 'pending' : 'paid',
  }));

/** Sets a pro's tip. The balance changes only by the difference from the earlier tip. */
export function setTip(backEnd: BackEnd, account: number, wish: Extra): void {
  const { store } = backEnd;
  const job = findJob(store, account, wish.job_id);
  const share = sharesOf(store, account, job).find(({ id }) => id === wish.homekeeper_job_id);
  if (!share || isCancelled(job)) fail(422, 'This pro was not on this job.');
  const given = store
    .where(tips, account, 'job_id', job.id)
    .find(({ category, homekeeper_job_id }) => category === 'tip' && homekeeper_job_id === share.id);
  const difference = wish.amount - (given?.amount ?? 0);
  if (!difference) return;
  if (given && !isPending(given)) fail(422, 'Tips can only be edited for 48 hours.');

  const use = { purpose: 'tip', job_id: job.id, homekeeper_id: share.homekeeper_id } as const;
  store.transaction(() => {
    // A higher tip is booked again in full, so the billing history shows one sum. The earlier payment becomes credit.
    giveBack(backEnd, account, difference > 0 ? use : { ...use, amount: -difference });
    if (difference > 0) pay(backEnd, account, { ...use, amount: wish.amount });
    if (given) store.update(tips, account, given.id, { amount: wish.amount });
    else
      store.create(tips, account, {
        ...wish,
        address_id: job.address_id,
        category: 'tip',
        created_at: now(),
      });
  });
}

/** Pays a pro's parking money, and adds it to the job's tips. */
export function payParking(
  backEnd: BackEnd,
  account: number,
  { job_id, homekeeper_job_id, amount }: Extra,
): void {
  const { store } = backEnd;
  const { address_id, homekeeper_id } =
    store.get(jobPros, account, homekeeper_job_id) ?? fail(422, 'This pro was not on this job.');
  store.transaction(() => {
    pay(backEnd, account, { purpose: 'parking', job_id, homekeeper_id, amount });
    store.create(tips, account, {
      address_id,
      job_id,
      homekeeper_job_id,
      amount,
      category: 'parking_reimbursement',
      created_at: now(),
    });
  });
}
