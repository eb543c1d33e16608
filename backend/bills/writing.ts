import { randomUUID } from 'node:crypto';
import { listPriceOf } from '../booking/prices.ts';
import type { BackEnd } from '../http.ts';
import { existingPro } from '../jobs/assignment.ts';
import { addJob, createJob, type Order } from '../jobs/new-jobs.ts';
import { paidFor, total } from '../money/ledger.ts';
import { invoices, type Invoice, type InvoiceItem } from '../records/invoice.ts';
import { changeJob, findJob, isPast, timeJob, type Job } from '../records/job.ts';
import { findService } from '../records/service.ts';
import type { Store, Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';

/**
 * Adds a job that was agreed without a booking, perhaps a coming job, paid in advance. A past job is announced as
 * completed, never as scheduled.
 */
export function addAgreedJob(
  backEnd: BackEnd,
  account: number,
  order: Order,
  { homekeeper_id, date, time }: { homekeeper_id: number; date: string; time: string },
): Stored<Job> {
  const start = { date, time, homekeeper_ids: [homekeeper_id], rate: order.price };
  const price = listPriceOf(backEnd.store, account, order) ?? order.price;
  if (!isPast(backEnd.store, account, { ...order, date, time }))
    return createJob(backEnd, account, { ...order, price }, start).job;
  const { job } = addJob(backEnd, account, { ...order, plan_id: null }, start);
  const done = changeJob(backEnd.store, account, job.id, { job_progress: 'completed' });
  announce(backEnd, account, 'booking.completed', done);
  return done;
}

export type BilledJob = Pick<InvoiceItem, 'job_id' | 'amount' | 'sent_before'>;

/** Subtracts what the customer has already sent the pro for the job, if no earlier bill has done so. */
export function lessSent(store: Store, account: number, homekeeper_id: number, job: BilledJob): BilledJob {
  const { job_id, amount } = job;
  const sent = paidFor(store, account, { purpose: 'pro_payment', job_id, homekeeper_id });
  if (!sent) return job;
  const taken = store
    .list(invoices, account)
    .filter(({ homekeeper_data }) => homekeeper_data.id === homekeeper_id)
    .flatMap(({ items }) => items.filter((item) => item.job_id === job_id))
    .reduce((sum, { sent_before = 0 }) => sum + sent_before, 0);
  const sent_before = Math.min(amount, sent - taken);
  return { job_id, amount: amount - sent_before, sent_before };
}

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
  const itemOf = (billed: BilledJob): InvoiceItem => {
    const job = timeJob(store, account, findJob(store, account, billed.job_id));
    return {
      ...billed,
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
    state: amount ? 'active' : 'settled_before',
    amount,
    amount_due: amount,
    full_paid: amount === 0,
    payment_type_id: null,
    created_at: bill.created_at,
    team_id: main_team_id,
    homekeeper_data: { id, name, first_name, email, phone },
  });
}
