import type { JobDetail } from '~/models/job-detail';
import { paymentsOf, totalFeesOf } from './past-job-facts';

it.each([
  ['the only bill', 13_333, 2, 387],
  ['one of two bills, whose payments come as one', 10_000, 0, 0],
  ['one that was paid in cash, beside another by card', 15_000, 0, 0],
])('%s has its own payments and fees, or none', (_, amount, payments, fees) => {
  const paid = [{ amount: 5000 }, { amount: 8333, fee: { amount: -387, percentage: 2.9 } }];
  const job = { payment: { cleaning_detail: { payments: paid } } } as JobDetail;
  expect(paymentsOf(job, { amount })).toHaveLength(payments);
  expect(totalFeesOf(job, { amount })).toBe(fees);
});
