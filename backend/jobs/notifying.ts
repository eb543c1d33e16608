import type { BackEnd } from '../http.ts';
import { placeOf, propertyName } from '../records/address.ts';
import { sharesOf } from '../records/job-pro.ts';
import type { Job } from '../records/job.ts';
import { notify } from '../records/notification.ts';
import { findPro } from '../records/pro.ts';
import type { Stored } from '../store.ts';
import { clockText, longDate } from './times.ts';

interface JobNews {
  template_key: string;
  /** Makes the title from the name of the job's property. */
  title: (property: string) => string;
  created_at?: string | undefined;
}

/** Adds a notification that opens the job. */
export function notifyOfJob(backEnd: BackEnd, account: number, job: Job, { title, ...news }: JobNews): void {
  const { address_id, booking_id, job_progress } = job;
  const property = placeOf(backEnd.store, account, address_id);
  notify(backEnd, account, {
    ...news,
    address_id,
    title: title(propertyName(property) || 'your property'),
    page_data: { name: 'customer_booking_page', data: { booking_id, job_progress } },
  });
}

/** Tells the account which pro has taken the job: the last to join it. */
export function notifyOfPro(backEnd: BackEnd, account: number, job: Stored<Job>): void {
  const { store } = backEnd;
  const share = sharesOf(store, account, job).at(-1);
  const name = (share && findPro(store, account, share.homekeeper_id)?.name) ?? 'A pro';
  notifyOfJob(backEnd, account, job, {
    template_key: 'customer-to-homekeeper-availability-request-accepted',
    title: (property) =>
      `${name} accepted your job at ${property} on ${longDate(job.date)} at ${clockText(job.start_time)}.`,
  });
}
