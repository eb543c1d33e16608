import type { BackEnd } from '../http.ts';
import { addresses, propertyName } from '../records/address.ts';
import type { Job } from '../records/job.ts';
import { notify } from '../records/notification.ts';

interface JobNews {
  template_key: string;
  /** It is given the name of the job's property. */
  title: (property: string) => string;
  created_at?: string | undefined;
}

/** A notification that opens the job. */
export function notifyOfJob(backEnd: BackEnd, account: number, job: Job, { title, ...news }: JobNews): void {
  const { address_id, booking_id, job_progress } = job;
  const property = backEnd.store.get(addresses, account, address_id);
  notify(backEnd, account, {
    ...news,
    address_id,
    title: title(propertyName(property) || 'your property'),
    page_data: { name: 'customer_booking_page', data: { booking_id, job_progress } },
  });
}
