import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { paidFor } from '../money/ledger.ts';
import { counterDispute } from '../outside/pros-after-the-job.ts';
import { completeJob } from '../outside/pros-at-work.ts';
import { bookings } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { jobOfBooking } from '../records/job.ts';
import { addSamples } from '../samples/samples.ts';
import { Store } from '../store.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';

const template = new Store(':memory:');
await addSamples(template);

/** A homeowner with a card, and a weekly plan at $125. Its first job is paid and has lost its pro. */
async function setUp(t: TestContext) {
  t.mock.timers.enable({ apis: ['Date'], now: Date.now() });
  const server = await start(t, { template });
  const { store } = server;
  const owner = await signInAs(server, 'weekly@example.com');
  const { id: account } = await owner.get(`${api}/me`);
  const planned = store.list(bookings, account).filter(({ price }) => price === 12_500);
  const [first, second] = planned.map(({ id }) => jobOfBooking(store, account, id));
  assert.ok(first && second);
  return {
    server,
    owner,
    account,
    first,
    second,
    pass: (days: number) => t.mock.timers.setTime(Date.now() + days * 86_400_000),
    paid: (job: { id: number }) => paidFor(store, account, { purpose: 'job', job_id: job.id }),
    billing: (job: { id: number }) => owner.get(`${api}/cleanings/${job.id}/billing/info`),
  };
}

test('a job that ends by the clock is paid once, also when it is refunded and then reported', async (t) => {
  const { server, owner, account, second, pass, paid, billing } = await setUp(t);
  pass(20);
  const { amount_cleaning, full_paid, details } = await billing(second);
  assert.deepEqual([amount_cleaning, full_paid, details.length], [12_500, true, 1]);

  const [share] = sharesOf(server.store, account, second);
  const claim = { homekeeper_job_id: share?.id, cashback_type: 'refund', percentage: 50, message: 'Dusty' };
  const { concierge_item_id } = await owner.post(`${api}/cleaning-disputes`, claim);
  counterDispute(server, account, { job_id: second.id, percentage: 50 });
  const action_name = 'accept_dispute_counter_proposal';
  await owner.post(`${api}/concierge-items/${concierge_item_id}/action`, { action_name });
  completeJob(server, account, { job_id: second.id });
  await billing(second);
  assert.equal(paid(second), 6250);
});
