import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { replacePros } from '../jobs/assignment.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import { createJob, requestJob } from '../jobs/new-jobs.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { acceptRequest } from '../outside/pros-asked.ts';
import { callEnds } from '../outside/phones.ts';
import { completeJob, reportProgress } from '../outside/pros-at-work.ts';
import { proWrites, sendBill } from '../outside/pros.ts';
import { groups } from '../records/group.ts';
import { jobOfBooking } from '../records/job.ts';
import { pros } from '../records/pro.ts';
import { eventKeys, webhookAttempts } from '../records/webhook.ts';
import { addSamples } from '../samples/samples.ts';
import { Store } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import { Client, signInAs, signUp, start } from './client.ts';

const template = new Store(':memory:');
await addSamples(template);
const api = 'api/v1/customer';

async function rental(t: TestContext) {
  const server = await start(t, { template });
  const owner = await signInAs(server, 'rental@example.com');
  const account: number = (await owner.get(`${api}/me`)).id;
  const austin = server.store.list(groups, account).find(({ name }) => name === 'Austin') ?? assert.fail();
  return {
    server,
    owner,
    account,
    austin,
    add: (name: string, more: object = {}, client = owner) =>
      client.post(`${api}/webhooks`, {
        webhook_url: `${server.address}/local/hooks/${name}`,
        channel: 'webhook',
        events: eventKeys,
        ...more,
      }),
    heard: async (name: string): Promise<string[]> =>
      (await owner.get(`local/hooks/${name}`))
        .map((post: { body: { event_type: string } }) => post.body.event_type)
        .reverse(),
  };
}

test('a webhook hears of each step of a job once, and never of an undone change', async (t) => {
  const { server, account, austin, add, heard } = await rental(t);
  await add('all');
  const order = { address_id: austin.address_ids[0]!, service_type_key: 'regular_cleaning.one_hour' };
  const homekeeper_id = server.store.list(pros, account).find(({ first_name }) => first_name === 'Rosa')!.id;
  const book = () =>
    createJob(server, account, order, { date: '2099-01-05', time: '10:00', homekeeper_ids: [homekeeper_id] });

  const job_id = book().job.id;
  cancelJob(server, account, { job_id });
  cancelJob(server, account, { job_id });
  assert.throws(() => server.store.transaction(() => (book(), assert.fail())));

  const { job } = requestJob(server, account, order, {
    start_date_no_earlier_than: '2099-01-06',
    start_time_no_earlier_than: '08:00',
    end_date_no_later_than: '2099-01-06',
    end_time_no_later_than: '18:00',
  });
  if (job.search) acceptRequest(server, account, { job_id: job.id, homekeeper_id });
  reportProgress(server, account, { job_id: job.id, progress: 'in_progress' });
  reportProgress(server, account, { job_id: job.id, progress: 'in_progress' });
  completeJob(server, account, { job_id: job.id });
  // For work that was done without a booking.
  sendBill(server, account, { ...order, homekeeper_id, amount: 9000 });
  // A plan goes on, and its pro cannot come.
  const later = createJob(server, account, order, { date: '2099-01-07', time: '10:00', homekeeper_ids: [] });
  replacePros(server, account, { job_id: later.job.id, homekeeper_id });

  const booked = ['scheduled', 'cancelled', 'requested', 'accepted', 'scheduled'];
  assert.deepEqual(
    await heard('all'),
    [...booked, 'started', 'completed', 'completed', 'accepted', 'scheduled'].map(
      (step) => `booking.${step}`,
    ),
  );
});

test("a group's webhook hears once of a booking, and of each change of a stay or task and each message", async (t) => {
  const { server, owner, account, austin, add, heard } = await rental(t);
  await add('group', { account_team_id: austin.id });
  const address_id = austin.address_ids[0];
  const day = (offset: number) => addDays(todayAt({ timezone: 'America/Chicago' }), offset);
  const homekeeper_id = server.store.list(pros, account).find(({ first_name }) => first_name === 'Rosa')!.id;

  const { booking_id } = await owner.post(`${api}/bookings`, {
    address_id,
    booking: {
      service_type_key: 'regular_cleaning.one_hour',
      preferred_start_date: day(200),
      preferred_start_time: '10:00',
    },
    homekeeper_ids: [homekeeper_id],
  });
  const job_id = jobOfBooking(server.store, account, booking_id).id;
  proWrites(server, account, { homekeeper_id, job_id, text: 'Where is the key?' });
  callEnds(server, account, { homekeeper_id, job_id, duration: 0 });

  const dates = { check_in_date: day(300), check_out_date: day(303) };
  const stay = await owner.post(`${api}/guest-reservations`, { address_id, ...dates });
  const task = await owner.post(`${api}/issue-reports`, { address_id, title: 'Leak' });
  // The second time nothing changes.
  for (let time = 0; time < 2; time++) {
    await owner.put(`${api}/guest-reservations/${stay.id}`, { total_guests: 2 });
    await owner.put(`${api}/issue-reports/${task.id}`, { params: { title: 'Leak in the bath' } });
  }
  await owner.delete(`${api}/guest-reservations/${stay.id}`);

  assert.deepEqual(await heard('group'), [
    'booking.scheduled',
    'message.received',
    'reservation.created',
    'task.created',
    'reservation.updated',
    'task.updated',
    'reservation.cancelled',
  ]);
});

test('only active webhooks of the same event, group and account are called', async (t) => {
  const { server, owner, account, austin, add, heard } = await rental(t);
  await add('all');
  await add('group', { account_team_id: austin.id });
  await add('other-event', { events: ['message.received'] });
  await add('stranger', {}, await signUp(server));
  await owner.put(`${api}/webhooks/${(await add('paused')).id}/inactivate`, {});

  announce(server, account, 'task.created', { address_id: austin.address_ids[0] });
  announce(server, account, 'task.updated', { address_id: null });

  assert.deepEqual(await Promise.all(['all', 'group', 'other-event', 'stranger', 'paused'].map(heard)), [
    ['task.created', 'task.updated'],
    ['task.created'],
    [],
    [],
    [],
  ]);
});

test('an outside address fails and says why; attempts are kept for 15 days, and end with their webhook', async (t) => {
  const { server, owner, account, add } = await rental(t);
  const { id } = await add('', { webhook_url: 'https://example.com/local/hooks/mine' });
  const attempts = () => owner.get(`${api}/webhook-attempts?customer_webhook_id=${id}`);
  const stored = () =>
    server.store.list(webhookAttempts, account).filter((attempt) => attempt.customer_webhook_id === id);

  const answer = await owner.send('POST', `${api}/webhooks/${id}/test`, { event_type: 'booking.scheduled' });
  assert.equal(answer.status, 422);
  const [attempt] = await attempts();
  assert.equal(attempt.status, 'failed');
  assert.match(attempt.response.error, /\/local\/hooks\/NAME/);

  const created_at = new Date(Date.now() - 16 * 86_400_000).toISOString();
  server.store.update(webhookAttempts, account, attempt.id, { created_at });
  assert.deepEqual(await attempts(), []);
  await owner.delete(`${api}/webhooks/${id}`);
  assert.deepEqual(stored(), []);
});

test('a group manager has the webhooks of their group only, and bad requests change nothing', async (t) => {
  const { server, owner, account, austin, add } = await rental(t);
  const manager = await signInAs(server, 'rental.manager@example.com');
  const { id } = await add('all');
  const other = server.store.create(groups, account, {
    name: 'Coast',
    parent_team_id: null,
    address_ids: [],
  });
  assert.equal((await add('own', {}, manager)).customer_account_team.id, austin.id);
  for (const webhook of await manager.get(`${api}/webhooks`))
    assert.equal(webhook.customer_account_team.id, austin.id);

  const before = await owner.get(`${api}/webhooks`);
  const valid = { webhook_url: '/local/hooks/x', channel: 'slack', events: ['task.created'] };
  for (const [client, method, path, body, status] of [
    [manager, 'PUT', `webhooks/${id}/update`, valid, 404],
    [manager, 'DELETE', `webhooks/${id}`, {}, 404],
    [manager, 'GET', `webhook-attempts?customer_webhook_id=${id}`, undefined, 404],
    [manager, 'POST', 'webhooks', { ...valid, account_team_id: other.id }, 422],
    [manager, 'GET', 'api-keys', undefined, 403],
    [manager, 'GET', 'api/request-histories', undefined, 403],
    [await signUp(server), 'POST', 'webhooks', { ...valid, account_team_id: austin.id }, 422],
    [owner, 'POST', 'webhooks', { ...valid, webhook_url: ' ' }, 422],
    [owner, 'PUT', `webhooks/${id}/update`, { events: [] }, 422],
    [owner, 'PUT', `webhooks/${id}/update`, { events: ['rain.began'] }, 422],
  ] as const) {
    assert.equal((await client.send(method, `${api}/${path}`, body)).status, status, `${method} ${path}`);
  }
  assert.deepEqual(await owner.get(`${api}/webhooks`), before);
});

test('an API key opens the account, but not keys, users or signing in, and stops working once it is deleted', async (t) => {
  const { server, owner, account } = await rental(t);
  const key = await owner.post(`${api}/api-keys`);
  const program = new Client(server, key.token);
  assert.deepEqual(
    await program.get(`${api}/addresses?fields=id`),
    await owner.get(`${api}/addresses?fields=id`),
  );

  for (const [method, path, body] of [
    ['GET', `${api}/api-keys`],
    ['GET', `${api}/api%2Dkeys`],
    ['GET', `${api}/customer-members`],
    ['GET', `${api}/account-teams?includes=team_%6Dembers`],
    ['PUT', `${api}/settings`, { profile: { email: 'thief@example.com' } }],
    ['PUT', `api/v1/customers/${account}`, { customer: { email: 'thief@example.com' } }],
  ] as const) {
    assert.equal((await program.send(method, path, body)).status, 403, path);
  }
  assert.equal((await owner.send('GET', `${api}/sse?access_token=${key.token}`)).status, 401);

  await owner.delete(`${api}/api-keys/${key.id}`);
  assert.equal((await program.send('GET', `${api}/addresses`)).status, 401);
});

test('the newest 200 requests with a key are logged, without the key and without credentials', async (t) => {
  const { server, owner } = await rental(t);
  const { token } = await owner.post(`${api}/api-keys`);
  const program = new Client(server, token);
  const logs = () => owner.get(`${api}/api/request-histories`);
  await program.send('POST', `${api}/nothing?password=hunter2&note=${token}`, {
    data: { credentials: { clientId: 'hunter2' }, api_key: 'hunter2', notes: 'Gate on the left' },
  });
  await program.get(`${api}/webhooks`);

  const [read, refused, ...others] = await logs();
  assert.deepEqual([read.response.status_code, refused.response.body.error.code, others], [200, 404, []]);
  assert.equal(refused.request.body.data.notes, 'Gate on the left');
  assert.doesNotMatch(JSON.stringify([read, refused]), new RegExp(`hunter2|${token}|local/hooks`));

  for (let page = 1; page <= 200; page++) await program.get(`${api}/webhooks?page=${page}`);
  const kept = await logs();
  assert.deepEqual([kept.length, kept[0].request.path], [200, `/${api}/webhooks?page=200`]);
});
