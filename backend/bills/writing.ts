import { randomUUID } from 'node:crypto';
import type { BackEnd } from '../http.ts';
import { existingPro } from '../jobs/assignment.ts';
import { createJob, type Order } from '../jobs/new-jobs.ts';
import { total } from '../money/ledger.ts';
import { invoices, type Invoice, type InvoiceItem } from '../records/invoice.ts';
import { changeJob, findJob, timeJob, type Job } from '../records/job.ts';
import { findService } from '../records/service.ts';
import type { Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';

/** Work that was agreed and done without a booking. */
export function addDoneJob(
  backEnd: BackEnd,
  account: number,
  order: Order,
  { homekeeper_id, date, time }: { homekeeper_id: number; date: string; time: string },
): Stored<Job> {
  const start = { date, time, homekeeper_ids: [homekeeper_id] };
  const { job } = createJob(backEnd, account, { ...order, plan_id: null }, start);
  const done = changeJob(backEnd.store, account, job.id, { job_progress: 'completed' });
  announce(backEnd, account, 'booking.completed', done);
  return done;
}

export type BilledJob = Pick<InvoiceItem, 'job_id' | 'amount'>;

export function writeBill(
  { store }: BackEnd,
  account: number,
  bill: { homekeeper_id: number; jobs: [BilledJob, ...BilledJob[]]; created_at: string },
): Stored<Invoice> {
  const { id, name, first_name, email, phone, main_team_id } = existingPro(
    store,
    account,
    bill.homekeeper_id,
  );
  const itemOf = ({ job_id, amount }: BilledJob): InvoiceItem => {
    const job = timeJob(store, account, findJob(store, account, job_id));
    return {
      job_id,
      amount,
      name: findService(job.service_type_key).name,
      date: job.start.toISO() ?? job.date,
    };
  };
  const [first, ...more] = bill.jobs;
  const amount = total(bill.jobs);
  return store.create(invoices, account, {
    account_id: account,
    address_id: findJob(store, account, first.job_id).address_id,
    items: [itemOf(first), ...more.map(itemOf)],
    uuid: randomUUID(),
    state: 'active',
    amount,
    amount_due: amount,
    full_paid: false,
    payment_type_id: null,
    created_at: bill.created_at,
    team_id: main_team_id,
    homekeeper_data: { id, name, first_name, email, phone },
  });
}
