import { fail, type BackEnd } from '../http.ts';
import { bookings } from '../records/booking.ts';
import { jobPros, sharesOf } from '../records/job-pro.ts';
import { changeJob, findOpenJob, type Job } from '../records/job.ts';
import type { Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import { endSearch } from './assignment.ts';
import { beginChecklist } from './checklist.ts';

/** Marks a private pro's job as done. The customer says what it cost, in cents, and how long it took. */
export function markComplete(
  { store }: BackEnd,
  account: number,
  { job_id, price, minutes }: { job_id: number; price: number; minutes: number },
): Stored<Job> {
  const job = findOpenJob(store, account, job_id);
  if (!job.is_private) fail(422, 'Only the jobs of your own pros can be marked complete.');
  return store.transaction(() => {
    store.update(bookings, account, job.booking_id, { price });
    for (const { id } of sharesOf(store, account, job)) {
      store.update(jobPros, account, id, { rate: price, reported_minutes: minutes });
    }
    endSearch(store, account, job);
    beginChecklist(store, account, job);
    const completed = changeJob(store, account, job_id, { job_progress: 'completed', issue: null });
    announce({ store }, account, 'booking.completed', completed);
    return completed;
  });
}
