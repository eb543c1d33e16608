import { DateTime } from 'luxon';
import { sendBill, sendProposal } from '../outside/pros.ts';
import { invoices } from '../records/invoice.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';
import { sampleSchedule } from './schedule.ts';

/** Private pros send a bill the day after a job; the older ones are paid. */
export const sampleBills = new Sample((context) => {
  const { store, need } = context;
  const { account_id } = need(sampleAccounts).rental;
  const now = DateTime.now();
  for (const work of Object.values(need(sampleSchedule).rental)) {
    for (const [position, { job, pro }] of work.entries()) {
      const sent = DateTime.fromISO(job.date).plus({ days: 1, hours: 9 });
      if (!pro?.is_private || sent > now || job.job_progress !== 'completed') continue;
      const { id } = sendBill(context, account_id, {
        homekeeper_id: pro.id,
        address_id: job.address_id,
        job_id: job.id,
        amount: 8500 + (position % 4) * 500,
        created_at: sent.toISO() ?? job.date,
      });
      if (sent < now.minus({ days: 6 }))
        store.update(invoices, account_id, id, { amount_due: 0, full_paid: true });
    }
  }
});

export const sampleProposals = new Sample((context) => {
  const { sunsetLoft, laJollaCottage } = context.need(sampleProperties).rental;
  const deepCleaning = sendProposal(context, context.need(sampleAccounts).rental.account_id, {
    homekeeper_id: context.need(samplePros).rental.rosa.id,
    address_ids: [sunsetLoft.id, laJollaCottage.id],
    service_type_key: 'regular_cleaning.four_hours',
    service_name: 'deep cleaning',
    description: 'Oven, fridge, windows and baseboards, once before the high season.',
    price: 21_000,
    created_at: DateTime.utc().minus({ days: 2 }).toISO(),
  });
  return { deepCleaning };
});
