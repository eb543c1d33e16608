import { DateTime } from 'luxon';
import { course } from '../course.ts';
import {
  changeJob,
  hasBegun,
  hoursToReport,
  isCancelled,
  isSettled,
  jobs,
  startOf,
  timeJob,
} from '../records/job.ts';
import { announce } from '../webhooks/announce.ts';
import { payWhoCame } from './assignment.ts';
import { chargeJob } from './payment.ts';
import { failSearch } from './search.ts';

/**
 * A job that ends by the clock is paid then, and only once: what the customer gets back later stays theirs, also when
 * the pro still reports the job. A search for a pro has failed by then.
 */
export const jobsEnd = course({
  kind: jobs,
  due({ store }, account, job) {
    if (job.job_progress === 'completed' || isCancelled(job) || isSettled(job)) return undefined;
    const { end } = timeJob(store, account, job);
    return end.plus({ hours: hasBegun(job) ? hoursToReport : 0 }).toMillis();
  },
  happen(backEnd, account, stored) {
    const { store } = backEnd;
    const { job_progress, search, end } = timeJob(store, account, stored);
    if (job_progress === 'completed') {
      chargeJob(backEnd, account, payWhoCame(backEnd, account, stored), { unattended: true });
      const job = changeJob(store, account, stored.id, { settled_start: startOf(stored) });
      announce(backEnd, account, 'booking.completed', { ...job, job_progress });
    } else if (search === 'failed' && stored.search !== 'failed') {
      // An older data file may hold searches that ended long ago.
      failSearch(backEnd, account, stored, { isNews: end.plus({ days: 1 }) > DateTime.now() });
    }
  },
});
