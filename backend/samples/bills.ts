import { DateTime } from 'luxon';
import { markAsPaid } from '../bills/settling.ts';
import { at, nowInMs } from '../clock.ts';
import { addCredit } from '../money/ledger.ts';
import { sendBill, sendProposal, writeBillNote } from '../outside/pros.ts';
import { paymentOptions, paymentTypes } from '../records/invoice.ts';
import { named, Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';
import { sampleSchedule } from './schedule.ts';

/**
 * Private pros send a bill the day after a job. Older bills were paid by check, and so were all bills at three homes,
 * which can therefore join and leave groups. Jamal accepts no cards. Hana's last bill at Rainey Street Condo is for two
 * jobs and has five notes. Credit pays a part of her last bill at Zilker Garden House.
 */
export const sampleBills = new Sample((context) => {
  const { store, need } = context;
  const { account_id } = need(sampleAccounts).rental;
  const { hana, jamal } = need(samplePros).rental;
  const now = DateTime.now();
  store.create(paymentOptions, account_id, {
    team_id: jamal.main_team_id,
    options: [
      {
        name: 'Venmo',
        is_preferred: true,
        third_party_account_name: '@fresh-linen',
        notes: 'Please name the property.\nThank you!',
      },
      { name: 'Check' },
    ],
  });

  const due = named(need(sampleSchedule).rental, (work) =>
    work.flatMap(({ job, pro }, position) => {
      const sent = DateTime.fromISO(job.date).plus({ days: 1, hours: 9 });
      if (!pro.is_private || sent > now || job.job_progress !== 'completed') return [];
      const [amount, created_at] = [8500 + (position % 4) * 500, sent.toISO() ?? job.date];
      return { homekeeper_id: pro.id, address_id: job.address_id, job_id: job.id, amount, created_at };
    }),
  );
  const last = <Bill>(bills: Bill[]) => bills.pop() as Bill;
  const [later, earlier] = [last(due.raineyStreetCondo), last(due.raineyStreetCondo)];
  const covered = last(due.zilkerGardenHouse);

  const { missionHillsCasita, hillcrestHouse, eastSideStudio } = need(sampleProperties).rental;
  const settled = [missionHillsCasita.id, hillcrestHouse.id, eastSideStudio.id];
  for (const bill of Object.values(due).flat()) {
    const sent = sendBill(context, account_id, bill);
    if (DateTime.fromISO(bill.created_at) < now.minus({ days: 6 }) || settled.includes(bill.address_id))
      markAsPaid(context, sent, paymentTypes.Check);
  }

  const withTwoJobs = sendBill(context, account_id, { ...later, more: [earlier] });
  for (const [position, text] of [
    'I have put both cleanings on one bill.',
    'The second one took longer: the oven needed it.',
    'We are running low on dishwasher tabs.',
    'The spare key is back in the lockbox.',
    'Thank you, see you next week!',
  ].entries()) {
    at(Math.min(Date.parse(later.created_at) + position * 60_000, nowInMs()), () =>
      writeBillNote(context, account_id, { invoice_id: withTwoJobs.id, text }),
    );
  }

  const credit = 2000;
  at(covered.created_at, () =>
    addCredit(context, account_id, { amount: credit, reason: 'direct', homekeeper_id: hana.id }),
  );
  return { withTwoJobs, partlyCovered: sendBill(context, account_id, { ...covered, credit }) };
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
