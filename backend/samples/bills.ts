import { randomUUID } from 'node:crypto';
import { DateTime } from 'luxon';
import { invoices } from '../records/invoice.ts';
import { jobPros, jobs } from '../records/job.ts';
import { pros } from '../records/pro.ts';
import type { Store } from '../store.ts';
import type { SampleAccounts } from './account.ts';

/** Pros send a bill the day after a job; the older ones are paid. */
export function addBills(store: Store, { rental: { account_id } }: SampleAccounts): void {
  const done = new Map(store.list(jobs, account_id).map((job) => [job.id, job]));
  const now = DateTime.now();
  for (const part of store.list(jobPros, account_id)) {
    const job = done.get(part.job_id);
    const pro = store.get(pros, account_id, part.homekeeper_id);
    const sent = job && DateTime.fromISO(job.date).plus({ days: 1, hours: 9 });
    if (!pro?.is_private || !sent || sent > now || job.job_progress !== 'scheduled') continue;
    const isPaid = sent < now.minus({ days: 6 });
    const amount = 8500 + (part.id % 4) * 500;
    store.create(invoices, account_id, {
      address_id: part.address_id,
      uuid: randomUUID(),
      state: 'active',
      amount,
      amount_due: isPaid ? 0 : amount,
      full_paid: isPaid,
      created_at: sent.toISO() ?? job.date,
      note: null,
      team_id: pro.main_team_id,
      homekeeper_data: {
        id: pro.id,
        name: pro.name,
        first_name: pro.first_name,
        email: pro.email,
        phone: pro.phone,
      },
    });
  }
}
