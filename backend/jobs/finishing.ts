import type { BackEnd } from '../http.ts';
import { paidFor } from '../money/ledger.ts';
import { pay } from '../money/paying.ts';
import {
  awaitsReport,
  changeJob,
  hoursToReport,
  isCancelled,
  isSettled,
  jobs,
  startOf,
  timeJob,
  type Job,
} from '../records/job.ts';
import { dollars } from '../records/price.ts';
import type { Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { announce } from '../webhooks/announce.ts';
import { payDoneJob } from './assignment.ts';
import { cancellationFee, withdrawJob } from './cancelling.ts';
import { notifyOfJob } from './notifying.ts';
import { failSearch } from './search.ts';
import { longDate } from './times.ts';

/**
 * Charges a job when it ends by the clock, and only once: money that the customer gets back later stays theirs, even
 * if the pro reports the job afterwards. If the job is still looking for a pro then, the search has failed.
 */
export const jobsEnd = timedChange({
  kind: jobs,
  due({ store }, account, job) {
    if (job.job_progress === 'completed' || isCancelled(job)) return undefined;
    if (isSettled(job) && !isReported(job)) return undefined;
    const { end } = timeJob(store, account, job);
    return end.plus({ hours: isReported(job) ? 24 : awaitsReport(job) ? hoursToReport : 0 }).toMillis();
  },
  run(backEnd, account, stored) {
    const { store } = backEnd;
    if (isReported(stored)) return endReported(backEnd, account, stored);
    const { job_progress, search } = timeJob(store, account, stored);
    if (job_progress === 'completed') {
      payDoneJob(backEnd, account, stored);
      const job = changeJob(store, account, stored.id, { settled_start: startOf(stored) });
      announce(backEnd, account, 'booking.completed', { ...job, job_progress });
    } else if (search === 'failed' && stored.search !== 'failed') {
      failSearch(backEnd, account, stored);
    }
  },
});

/** Whether the pro was sent away or did not get in, and the customer has not answered yet. */
const isReported = ({ issue }: Job): boolean => !!issue?.startsWith('hk_');

/**
 * Cancels a job whose pro was sent away or did not get in, because the customer has not answered the pro's report. The
 * fee is never more than the customer has already paid.
 */
function endReported(backEnd: BackEnd, account: number, job: Stored<Job>): void {
  const { store } = backEnd;
  const job_id = job.id;
  const paid = paidFor(store, account, { purpose: 'job', job_id });
  const fee = cancellationFee(store, account, timeJob(store, account, job));
  const amount = Math.min(paid, fee);
  const ended = withdrawJob(backEnd, account, { job_id });
  if (amount) pay(backEnd, account, { purpose: 'cancellation_fee', job_id, amount, unattended: true });
  const returned = paid ? ` You get ${dollars(paid - amount)} back.` : '';
  notifyOfJob(backEnd, account, ended, {
    template_key: 'customers.cleanings.cancel_cleaning',
    title: (property) =>
      `The job at ${property} on ${longDate(job.date)} counts as cancelled, as your pro reported.${returned}`,
  });
}
