import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { DateTime } from 'luxon';
import { addDays, isoDate, longDate, todayAt } from '../jobs/times.ts';
import { sendBill } from '../outside/pros.ts';
import { addresses } from '../records/address.ts';
import { users } from '../records/account.ts';
import { pros } from '../records/pro.ts';
import { reservations } from '../records/reservation.ts';
import { addSamples } from '../samples/samples.ts';
import { Store } from '../store.ts';
import { type Client, signInAs, signUp, start } from './client.ts';

const template = new Store(':memory:');
await addSamples(template);
const api = 'api/v1/customer';
const base = `${api}/dashboard/reports`;

interface Field {
  id: number;
  field_key: string;
  dashboard_report_type_field_id: number;
}

async function open(client: Client, name: string) {
  const { id } = (await client.get(base)).find((report: { name: string }) => report.name === name);
  const path = `${base}/${id}`;
  const read = () => client.get(`${path}/report`);
  const fields: Field[] = (await read()).settings.fields;
  const field = (key: string) => fields.find(({ field_key }) => field_key === key) ?? assert.fail(key);
  return {
    path,
    read,
    field,
    filter: (key: string, operator: string, value: string) => ({
      dashboard_customer_report_field_id: field(key).id,
      operator,
      value,
    }),
    column: async (key: string): Promise<unknown[]> =>
      (await read()).data.rows.map((row: unknown[]) => row[fields.indexOf(field(key))]),
  };
}

async function rental(t: TestContext) {
  const server = await start(t, { template });
  const owner = await signInAs(server, 'rental@example.com');
  const account: number = (await owner.get(`${api}/me`)).id;
  return { server, owner, account };
}

test('the default reports are made once, and a new account has every feature to explore', async (t) => {
  const owner = await signUp(await start(t));
  const [one, other] = await Promise.all([owner.post(`${base}/defaults`), owner.post(`${base}/defaults`)]);
  assert.deepEqual(one, other);
  await owner.put(`${base}/${one[1].id}`, { name: 'Coming up' });
  await owner.post(`${base}/defaults`);
  assert.deepEqual(
    (await owner.get(base)).map(({ name }: { name: string }) => name),
    ['Overview', 'Coming up', 'Completed Jobs', 'Maintenances', 'Reservations'],
  );
  assert.equal((await owner.get(`${api}/spotlighted-features`)).length, 7);
});

test('a job that was billed twice costs the sum', async (t) => {
  const { server, owner, account } = await rental(t);
  const [home] = server.store.list(addresses, account);
  const pro = server.store.list(pros, account).find(({ is_private }) => is_private);
  const bill = { address_id: home?.id ?? 0, homekeeper_id: pro?.id ?? 0 };
  const [{ job_id }] = sendBill(server, account, { ...bill, amount: 8000 }).items;
  sendBill(server, account, { ...bill, job_id, amount: 2500 });

  const completed = await open(owner, 'Completed Jobs');
  const place = (await completed.column('jobs.id')).indexOf(job_id);
  assert.equal((await completed.column('jobs.amount'))[place], 105);
});

test('the rows agree with the job history, and a group manager gets those of their properties', async (t) => {
  const { server, owner, account } = await rental(t);
  const completed = await open(owner, 'Completed Jobs');
  const history: { cleaning_id: number; job_progress: string }[] = await owner.get(
    `${api}/cleanings/history`,
  );
  const done = history.filter((job) => job.job_progress === 'completed').map((job) => job.cleaning_id);
  assert.deepEqual(new Set(await completed.column('jobs.id')), new Set(done));

  assert.ok(
    (await completed.column('jobs.payment_method')).some((method) => /^card \w+ \d{4}$/.test(String(method))),
  );
  assert.ok((await (await open(owner, 'Maintenances')).column('maintenances.name')).length);
  assert.ok(!(await owner.get(`${api}/spotlighted-features`)).includes('schedule'));
  assert.ok((await owner.get(`${api}/dashboard/map/events`)).length);

  const member = server.store.list(users, account).find(({ role }) => role === 'member') ?? assert.fail();
  const manager = await signInAs(server, member.email);
  const own = (await manager.get(`${api}/addresses`)).map(({ id }: { id: number }) => id);
  assert.deepEqual(new Set(await (await open(manager, 'Overview')).column('address.id')), new Set(own));
  const places = await (await open(manager, 'Completed Jobs')).column('address.id');
  assert.ok(places.length < done.length && places.every((id) => own.includes(id)));

  const byCard = completed.filter('jobs.payment_method', 'begins with', 'Card ending in');
  await owner.put(`${completed.path}/filters`, { filters: [byCard] });
  const methods = await completed.column('jobs.payment_method');
  assert.ok(methods.length && methods.every((method) => String(method).startsWith('card ')));

  assert.equal((await (await signUp(server)).send('GET', `${completed.path}/report`)).status, 404);
});

test('every operator filters, and numbers and dates sort as such', async (t) => {
  const { server, owner, account } = await rental(t);
  const { store } = server;
  const [model = assert.fail()] = store.list(reservations, account);
  for (const { id } of store.list(reservations, account)) store.remove(reservations, account, id);
  const property = store.get(addresses, account, model.address_id) ?? assert.fail();
  const today = todayAt(property);
  const now = DateTime.fromISO(today);
  const stays = [
    [isoDate(now.minus({ months: 1 }).startOf('month')), 10, 'Direct'],
    [today, 9, 'Direct Mail'],
    [addDays(today, 1), 2, 'Indirect'],
    [isoDate(now.plus({ months: 1 }).endOf('month')), null, 'Feed'],
  ] as const;
  for (const [check_in_date, total_guests, source_type_name] of stays) {
    const check_out_date = addDays(check_in_date, 1);
    store.create(reservations, account, {
      ...model,
      status: 'active',
      check_in_date,
      check_out_date,
      total_guests,
      source_type_name,
    });
  }

  const report = await open(owner, 'Reservations');
  const [date, guests, source] = ['check_in_date', 'total_guests', 'source'].map(
    (key) => `guest_reservation.${key}`,
  ) as [string, string, string];
  const slashed = (day: string) => day.replaceAll('-', '/');
  const cases: [string, string, string, (number | null)[]][] = [
    [source, 'contains', 'DIRECT', [10, 9, 2]],
    [source, 'equals', 'direct', [10]],
    [source, 'begins with', 'direct', [10, 9]],
    [source, 'ends with', 'direct', [10, 2]],
    [source, 'not contains', 'direct', [null]],
    [source, 'not equals', 'direct', [9, 2, null]],
    [guests, '>', '9', [10]],
    [guests, '>=', '9', [10, 9]],
    [guests, 'equals', '9', [9]],
    [guests, '<', '9', [2]],
    [guests, '<=', '9', [9, 2]],
    [date, 'equals', '{today}', [9]],
    [date, 'equals', '{tomorrow}', [2]],
    [date, '<=', '{today}', [10, 9]],
    [date, '>=', '{today}', [9, 2, null]],
    [date, 'between', '{last_month}', [10]],
    [date, 'between', `{"from": "${slashed(today)}", "to": "${slashed(addDays(today, 1))}"}`, [9, 2]],
  ];
  for (const [key, operator, value, expected] of cases) {
    await owner.put(`${report.path}/filters`, { filters: [report.filter(key, operator, value)] });
    assert.deepEqual(await report.column(guests), expected, `${operator} ${value}`);
  }

  await owner.put(`${report.path}/filters`, { filters: [] });
  await owner.put(report.path, { sort_by_field_keys: [{ field_key: guests, sort: 'asc' }] });
  assert.deepEqual(await report.column(guests), [2, 9, 10, null]);
  await owner.put(report.path, { sort_by_field_keys: [{ field_key: date, sort: 'desc' }] });
  assert.deepEqual(await report.column(date), stays.map(([day]) => longDate(day)).reverse());
});

test('what does not fit is refused and changes nothing', async (t) => {
  const { owner } = await rental(t);
  const report = await open(owner, 'Scheduled Jobs');
  const other = await open(owner, 'Completed Jobs');
  const overview = await open(owner, 'Overview');
  const [before, list] = [await report.read(), await owner.get(base)];
  const filters = (wrong: object) =>
    [
      'PUT',
      `${report.path}/filters`,
      { filters: [report.filter('jobs.pro', 'contains', 'a'), wrong] },
    ] as const;
  const { dashboard_report_type_field_id } = overview.field('address.id');
  const requests = [
    ['POST', base, { dashboard_report_type_id: 2, name: ' ' }],
    ['POST', base, { dashboard_report_type_id: 1, name: 'Overview' }],
    ['POST', base, { dashboard_report_type_id: 99, name: 'Mine' }],
    ['PUT', report.path, { name: 'Overview' }],
    ['PUT', overview.path, { name: 'Mine' }],
    ['PUT', report.path, { name: 'Mine', sort_by_field_keys: [{ field_key: 'next_job.id', sort: 'asc' }] }],
    [
      'PUT',
      `${report.path}/fields`,
      {
        fields: [{ dashboard_report_type_field_id, field_name: '', field_order: 1, is_field_visible: true }],
      },
    ],
    ['DELETE', overview.path, {}],
    filters(other.filter('jobs.pro', 'contains', 'a')),
    filters(report.filter('jobs.pro', '>', '1')),
    filters(report.filter('jobs.amount', '>', 'much')),
    filters(report.filter('jobs.status', 'in', 'scheduled,lost')),
    filters(report.filter('jobs.date', 'between', '{"from": "2025/02/30", "to": "2025/03/01"}')),
  ] as const;
  for (const [method, path, body] of requests) {
    assert.equal((await owner.send(method, path, body)).status, 422, JSON.stringify(body));
  }
  assert.deepEqual([(await report.read()).settings, await owner.get(base)], [before.settings, list]);

  await owner.delete(other.path);
  assert.equal((await owner.get(base)).length, list.length - 1);
});
