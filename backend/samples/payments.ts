import { addCredit } from '../money/ledger.ts';
import { giftCards } from '../records/credit.ts';
import { Sample } from '../sample.ts';
import { platform } from '../store.ts';
import { sampleAccounts } from './account.ts';
import { sampleSchedule } from './schedule.ts';

export const sampleCredits = new Sample((context) => {
  const { store, need } = context;
  const { rental, regular, employer } = need(sampleAccounts);
  // After the jobs, which would use it up.
  need(sampleSchedule);
  addCredit(context, rental.account_id, { amount: 12500, reason: 'bundle' });
  addCredit(context, employer.account_id, { amount: 500000, reason: 'wire', label: 'Bank transfer' });
  addCredit(context, regular.account_id, {
    amount: 15000,
    reason: 'employer_credit',
    from: 'Tidewater Labs',
  });

  for (const [code, amount, giver_name] of [
    ['WELCOME25', 2500, 'VESK'],
    ['HAPPYHOME', 10000, 'Aunt Clara'],
  ] as const) {
    const gift_instructions = 'The credit pays your next jobs.';
    store.create(giftCards, platform, { code, amount, giver_name, gift_instructions, redeemed: false });
  }
});
