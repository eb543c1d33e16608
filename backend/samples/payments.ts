import { credits, giftCards } from '../records/credit.ts';
import { Sample } from '../sample.ts';
import { platform } from '../store.ts';
import { sampleAccounts } from './account.ts';

export const sampleCredits = new Sample(({ store, need }) => {
  const { rental, regular, employer } = need(sampleAccounts);
  const credit = (
    account: number,
    amount: number,
    credit_type: string,
    label: string,
    account_name?: string,
  ) =>
    store.create(credits, account, {
      amount,
      amount_left: amount,
      credit_type,
      label,
      transferred_from: account_name ? { account_name } : null,
    });
  credit(rental.account_id, 12500, 'bundle', 'Bundle');
  credit(employer.account_id, 500000, 'wire', 'Bank transfer');
  credit(regular.account_id, 15000, 'employer_credit', 'From your employer', 'Tidewater Labs');

  for (const [code, amount, giver_name] of [
    ['WELCOME25', 2500, 'VESK'],
    ['HAPPYHOME', 10000, 'Aunt Clara'],
  ] as const) {
    const gift_instructions = 'The credit pays your next jobs.';
    store.create(giftCards, platform, { code, amount, giver_name, gift_instructions, redeemed: false });
  }
});
