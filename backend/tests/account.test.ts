import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { test } from 'node:test';
import { addDays } from '../jobs/times.ts';
import { holdAssistant } from '../outside/assistant.ts';
import { settleCharge } from '../outside/banks.ts';
import { addresses } from '../records/address.ts';
import { charges } from '../records/credit.ts';
import { hasPassed, isCancelled, jobs, timeJob } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { isUnanswered, proRequests } from '../records/pro-request.ts';
import { signInAs, signUp, start, type Client } from './client.ts';

const api = 'api/v1/customer';
const idOf = async (client: Client): Promise<number> => (await client.get(`${api}/me`)).id;

test('a backup time ends after its start, and a group manager changes no setting of the account', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const path = `api/v1/customers/${await idOf(owner)}/settings/reschedule`;
  const stored = await owner.get(path);
  const withMonday = (monday: object) => ({
    ...stored,
    times: stored.times.with(0, { week_day: 0, ...monday }),
  });
  const morning = { start_time: '09:00', end_time: '12:00' };

  for (const wrong of [{ end_time: '09:00' }, { end_time: null }, { end_time: 'noon' }, { week_day: 1 }]) {
    assert.equal((await owner.send('PUT', path, withMonday({ ...morning, ...wrong }))).status, 422);
  }
  for (const [method, address, body] of [
    ['PUT', path, withMonday(morning)],
    ['PUT', `${api}/settings`, { profile: { account_type: 'company' } }],
    ['PUT', `${api}/settings`, { white_label: { background: '#112233' } }],
    ['PUT', `${api}/settings`, { invoices: { alt_email: 'bills@example.com' } }],
    ['POST', `${api}/required-team-services/1/update`, { name: 'Mine' }],
    ['POST', `${api}/metadata`, { key: 'upsell_midstay_clean_instructions', value: 'Mine' }],
  ] as const) {
    assert.equal((await manager.send(method, address, body)).status, 403);
  }
  assert.deepEqual(await owner.get(path), stored);
  assert.deepEqual(await owner.put(path, withMonday(morning)), withMonday(morning));
});

test('a renamed service has its name in booking, calendar and history, until it is restored', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const today = new Date().toISOString().slice(0, 10);
  const lists = [
    'required-team-services',
    `calendar-view?calendar_start_date=${addDays(today, -14)}&calendar_end_date=${addDays(today, 14)}`,
    'cleanings/history',
  ];
  const areRenamed = () =>
    Promise.all(
      lists.map(async (list) => JSON.stringify(await owner.get(`${api}/${list}`)).includes('Reset')),
    );
  const rename = (name: string | null) => owner.post(`${api}/required-team-services/2/update`, { name });

  for (const standard of ['', null, '2.5 hour cleaning']) {
    await rename('Guest Reset');
    assert.deepEqual(await areRenamed(), [true, true, true]);
    assert.equal((await rename(standard)).name, '2.5 hour cleaning');
    assert.deepEqual(await areRenamed(), [false, false, false]);
  }
});

test('cancelling all jobs ends every coming one, for a group manager only at their properties', async (t) => {
  const server = await start(t, { samples: true });
  const { store } = server;
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const account = await idOf(owner);
  const timed = () => store.list(jobs, account).map((job) => timeJob(store, account, job));
  const toCome = () =>
    [
      ...timed().filter((job) => !hasPassed(job) && !isCancelled(job) && job.job_progress !== 'in_progress'),
      ...store.list(plans, account).filter(({ state }) => state === 'active'),
      ...store.list(proRequests, account).filter(isUnanswered),
    ].map(({ address_id }) => address_id);
  const done = () => timed().filter(({ job_progress }) => job_progress === 'completed').length;
  const managed: number[] = (await manager.get(`${api}/addresses`)).map(({ id }: { id: number }) => id);
  const [before, doneBefore] = [toCome(), done()];
  assert.ok(before.some((property) => managed.includes(property)));

  await manager.delete(`${api}/plans/cancel-all`);
  assert.deepEqual(
    toCome(),
    before.filter((property) => !managed.includes(property)),
  );
  await owner.delete(`${api}/plans/cancel-all`);
  assert.deepEqual(toCome(), []);
  assert.ok(done() >= doneBefore);
});

test('only the owner deletes an account, and only one that owes nothing', async (t) => {
  const server = await start(t, { samples: true });
  const deleting = async (email: string) =>
    (await (await signInAs(server, email)).send('DELETE', `${api}/cancel-account`)).status;
  assert.equal(await deleting('rental.admin@example.com'), 403);
  assert.equal(await deleting('owing@example.com'), 422);

  const office = await signInAs(server, 'office@example.com');
  const account = await idOf(office);
  const others = server.store.everywhere(addresses).filter(({ owner }) => owner !== account);
  assert.equal(await deleting('office@example.com'), 204);
  assert.equal((await office.send('GET', `${api}/me`)).status, 401);
  assert.deepEqual(server.store.everywhere(addresses), others);
  await signUp(server, { email: 'office@example.com' });
});

test('no record of any kind outlives its account, though the assistant was still at work', async (t) => {
  const folder = mkdtempSync(join(tmpdir(), 'backend-'));
  const data = join(folder, 'data.sqlite');
  const server = await start(t, { samples: true, data });
  t.after(() => rmSync(folder, { recursive: true }));
  const logged = t.mock.method(console, 'error');
  const owner = await signInAs(server, 'rental@example.com');
  const account = await idOf(owner);
  for (const { id, status } of server.store.list(charges, account)) {
    if (['pending', 'processing'].includes(status)) settleCharge(server, account, { charge_id: id });
  }
  const release = holdAssistant(server);
  await owner.post(`${api}/concierge-items`, {
    type: 'support.other',
    data: { subject: 'Hello', body: 'My next jobs?' },
  });

  await owner.delete(`${api}/cancel-account`);
  await release();

  using file = new DatabaseSync(data);
  // Mails have been sent: they are their receivers'.
  const left = file.prepare(
    `SELECT DISTINCT kind FROM records
     WHERE owner = ?1 OR data ->> 'account_id' = ?1 OR (kind != 'mail' AND data LIKE '%rental%@example.com%')`,
  );
  assert.deepEqual(left.all(account), []);
  assert.equal(logged.mock.callCount(), 0);
});
