import { now, nowInMs } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { charges, credits, debits, type Credit } from '../records/credit.ts';
import { jobs, timeJob } from '../records/job.ts';
import type { Store, Stored } from '../store.ts';
import { addCredit, changeLeft, debitsFor, total } from './ledger.ts';

interface Refund {
  charge_token: string;
  refund_reason: string;
}

/**
 * Refunds the unused part of a charge, also what came back after an earlier refund. Takes back the unused part of the
 * charge's bonus. Returns the refunded amount in cents.
 */
export function refundCharge({ store }: BackEnd, account: number, refund: Refund): number {
  const { charge_token, refund_reason } = refund;
  return store.transaction(() => {
    const charge = store.list(charges, account).find(({ token }) => token === charge_token);
    if (!charge) fail(422, 'This charge does not exist.');
    const credit = store.list(credits, account).find(({ charge_id }) => charge_id === charge.id);
    if (!credit?.amount_left) fail(422, 'Nothing of this charge is left to refund.');

    const amount = credit.amount_left;
    store.update(charges, account, charge.id, { refund_reason });
    changeLeft(store, account, credit.id, -amount);
    store.create(debits, account, { purpose: 'refund', amount, credit_id: credit.id, created_at: now() });
    if (charge.bonus_credit_id) withdrawUnused(store, account, charge.bonus_credit_id);
    return amount;
  });
}

/** Takes back the unspent part of a gift. The spent part stays in the history. */
export function withdrawUnused(store: Store, account: number, id: number): void {
  const credit = store.get(credits, account, id);
  const spent = credit ? credit.amount - credit.amount_left : 0;
  if (spent) store.update(credits, account, id, { amount: spent, amount_left: 0 });
  else store.remove(credits, account, id);
}

const waivers = { most: 2, everyCleanings: 10, withinDays: 90 };

const isWaiver = ({ from_type }: Credit) => from_type === 'cancellation_waive';

/** Whether the job cost a cancellation fee that was not waived. */
export const hasFeeToWaive = (store: Store, account: number, job_id: number): boolean =>
  debitsFor(store, account, { purpose: 'cancellation_fee', job_id }).length > 0 &&
  !store.where(credits, account, 'job_id', job_id).some(isWaiver);

/** Returns a job's cancellation fee as credit. */
export function waiveFee(backEnd: BackEnd, account: number, { job_id }: { job_id: number }): Stored<Credit> {
  const { store } = backEnd;
  if (!hasFeeToWaive(store, account, job_id)) fail(422, 'This job has no fee to waive.');
  const fee = debitsFor(store, account, { purpose: 'cancellation_fee', job_id });
  if (fee.some(({ created_at }) => nowInMs() - Date.parse(created_at) > waivers.withinDays * 86_400_000)) {
    fail(422, `A fee can be waived within ${waivers.withinDays} days only.`);
  }
  if (recentWaivers(store, account) >= waivers.most) {
    fail(
      422,
      `Up to ${waivers.most} fees can be waived every ${waivers.everyCleanings} completed cleanings.`,
    );
  }
  return addCredit(backEnd, account, { amount: total(fee), reason: 'cancellation_waive', job_id });
}

/** How many waivers count now. A waiver no longer counts once enough cleanings were completed after it. */
function recentWaivers(store: Store, account: number): number {
  const completedAt = store
    .list(jobs, account)
    .map((job) => timeJob(store, account, job))
    .filter(({ job_progress }) => job_progress === 'completed')
    .map(({ end }) => end.toMillis())
    .sort((a, b) => b - a);
  const since = completedAt[waivers.everyCleanings - 1] ?? 0;
  return store
    .list(credits, account)
    .filter((credit) => isWaiver(credit) && Date.parse(credit.created_at) > since).length;
}
