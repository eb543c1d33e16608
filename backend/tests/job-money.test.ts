import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { requestAgain } from '../jobs/new-jobs.ts';
import { balanceOf, paidFor } from '../money/ledger.ts';
import { makePrimary, saveCard } from '../money/methods.ts';
import { acceptRequest } from '../outside/pros-asked.ts';
import { counterDispute } from '../outside/pros-after-the-job.ts';
import { callOut, completeJob, reportProgress } from '../outside/pros-at-work.ts';
import { bookings, windowOf } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { findJob, isCancelled, jobOfBooking, timeJob } from '../records/job.ts';
import { pros } from '../records/pro.ts';
import { cardToken } from '../samples/cards.ts';
import { addSamples } from '../samples/samples.ts';
import { Store } from '../store.ts';
import { listen } from '../webhooks/announce.ts';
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
  const [first, second, third] = planned.map(({ id }) => jobOfBooking(store, account, id));
  assert.ok(first && second && third);
  const taker = store.everywhere(pros).find(({ first_name }) => first_name === 'Mateo');
  return {
    server,
    owner,
    account,
    first,
    second,
    third,
    taking: { job_id: first.id, homekeeper_id: taker?.id ?? 0 },
    pass: (days: number) => t.mock.timers.setTime(Date.now() + days * 86_400_000),
    paid: (job: { id: number }) => paidFor(store, account, { purpose: 'job', job_id: job.id }),
    billing: (job: { id: number }) => owner.get(`${api}/cleanings/${job.id}/billing/info`),
  };
}

test('a job that ends by the clock is paid and announced once, even if it is refunded and then reported', async (t) => {
  const { server, owner, account, second, third, pass, paid, billing } = await setUp(t);
  const announced: unknown[] = [];
  listen(server.store, (_account, event, data) => {
    if (event === 'booking.completed' && 'id' in data) announced.push(data.id);
  });
  // Whose pro forgets to report the end.
  reportProgress(server, account, { job_id: third.id, progress: 'in_progress' });
  pass(20);
  for (const job of [second, third]) {
    const { amount_cleaning, full_paid, details } = await billing(job);
    assert.deepEqual([amount_cleaning, full_paid, details.length], [12_500, true, 1]);
  }

  const [share] = sharesOf(server.store, account, second);
  const claim = { homekeeper_job_id: share?.id, cashback_type: 'refund', percentage: 50, message: 'Dusty' };
  const { concierge_item_id } = await owner.post(`${api}/cleaning-disputes`, claim);
  counterDispute(server, account, { job_id: second.id, percentage: 50 });
  const action_name = 'accept_dispute_counter_proposal';
  await owner.post(`${api}/concierge-items/${concierge_item_id}/action`, { action_name });
  completeJob(server, account, { job_id: second.id });
  await billing(second);
  assert.equal(paid(second), 6250);
  assert.deepEqual(
    announced.filter((id) => id === second.id || id === third.id),
    [second.id, third.id],
  );
});

test('a job without a pro is not charged until a pro takes it over, and never for a day that has passed', async (t) => {
  const { server, account, first, taking, pass, paid, billing } = await setUp(t);
  const money = () => [paid(first), balanceOf(server.store, account)];
  const { price, ...booking } = server.store.get(bookings, account, first.booking_id) ?? assert.fail();

  assert.deepEqual(money(), [0, 12_500]);
  for (const lose of [
    () => requestAgain(server, account, { job_id: first.id, price }, windowOf(booking)),
    () => callOut(server, account, taking),
  ]) {
    acceptRequest(server, account, taking);
    assert.deepEqual(money(), [12_500, 0]);
    lose();
    assert.deepEqual(money(), [0, 12_500]);
  }
  pass(5);
  assert.equal((await billing(first)).amount_cleaning, 0);
});

test('an account is deleted only once its paid jobs are cancelled', async (t) => {
  const { server, owner, account, taking } = await setUp(t);
  acceptRequest(server, account, taking);
  const deleting = async () => (await owner.send('DELETE', `${api}/cancel-account`)).status;
  assert.equal(await deleting(), 422);
  await owner.delete(`${api}/plans/cancel-all`);
  assert.equal(await deleting(), 204);
});

test('if a late fee is declined, the jobs that would end with the account stay; otherwise it is owed', async (t) => {
  const { server, owner, account, second, taking } = await setUp(t);
  const { store } = server;
  acceptRequest(server, account, taking);
  t.mock.timers.setTime(timeJob(store, account, second).start.toMillis() - 3_600_000);
  makePrimary(store, account, saveCard(store, account, cardToken('0341', 'fails')));
  const cancel = async (query: string) => {
    const { status } = await owner.send('DELETE', `${api}/plans/cancel-all${query}`);
    return [status, isCancelled(findJob(store, account, second.id)), balanceOf(store, account)];
  };
  assert.deepEqual(await cancel('?must_pay_fees=true'), [402, false, 0]);
  assert.deepEqual(await cancel(''), [204, true, -6250]);
});
