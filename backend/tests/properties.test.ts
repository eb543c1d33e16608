import assert from 'node:assert/strict';
import { test } from 'node:test';
import { requestPro } from '../jobs/pro-requests.ts';
import { askForParking } from '../outside/pros-after-the-job.ts';
import { sendBill } from '../outside/pros.ts';
import { jobToDos } from '../records/job-to-do.ts';
import { proRequests } from '../records/pro-request.ts';
import { pros } from '../records/pro.ts';
import { signIns } from '../samples/samples.ts';
import { Client, signIn, signInAs, signUp, start } from './client.ts';

const home = {
  address1: '12 Elm Street',
  address2: null,
  city: 'Portland',
  zip: '97205',
  add_state: 'OR',
  country_code: 'US',
  latitude: 45.52,
  longitude: -122.69,
};
const path = 'api/v1/customer/addresses';

test('accounts only see and change their own records', async (t) => {
  const server = await start(t);
  const [ada, eve] = [await signUp(server), await signUp(server)];
  const { id, timezone } = await ada.post(path, home);
  assert.equal(timezone, 'America/Los_Angeles');

  assert.deepEqual(await eve.get(path), []);
  const attempts = await Promise.all([
    eve.send('GET', `${path}/${id}`),
    eve.send('PUT', `${path}/${id}`, { address_name: 'Mine' }),
    eve.send('DELETE', `${path}/${id}`),
    eve.send('PUT', `${path}/set-addresses-display-order`, { address_ids_in_order: [id] }),
    eve.send('POST', 'api/v1/customer/photo-notes', {
      photo_notes: [{ type: 'access', object_id: id, photo_url: 'https://example.com/door.jpg' }],
    }),
  ]);
  assert.deepEqual(
    attempts.map(({ status }) => status),
    [404, 404, 404, 404, 404],
  );
  assert.equal((await ada.get(`${path}/${id}`)).address_name, null);
});

test('a group manager sees the properties of the group and changes nothing of the account', async (t) => {
  const server = await start(t, { samples: true });
  const [owner, , manager] = await Promise.all(
    signIns.map(({ email, password }) => signIn(server, email, password)),
  );
  assert.ok(owner && manager);
  const all = await owner.get(path);
  const own = await manager.get(path);
  assert.deepEqual(new Set(own.map(({ city }: { city: string }) => city)), new Set(['Austin']));

  const elsewhere = all.find(({ city }: { city: string }) => city !== 'Austin');
  const jobs = (await manager.get('api/v1/customer/calendar-view')).flatMap(
    ({ jobs }: { jobs: object[] }) => jobs,
  );
  assert.ok(jobs.length > 0);
  assert.ok(
    jobs.every((job: { address_id: number }) => own.some(({ id }: { id: number }) => id === job.address_id)),
  );
  assert.equal((await manager.send('GET', `${path}/${elsewhere.id}`)).status, 404);
  assert.equal((await manager.send('POST', path, home)).status, 403);
  assert.equal((await manager.send('DELETE', `${path}/${own[0].id}`)).status, 403);
  const type = { profile: { account_type: 'company' } };
  assert.equal((await manager.send('PUT', 'api/v1/customer/settings', type)).status, 403);
  await manager.put(`${path}/${own[0].id}`, { address_name: 'Casa' });
});

test('a refused body changes nothing', async (t) => {
  const server = await start(t);
  const ada = await signUp(server);
  const { id } = await ada.post(path, home);
  const refused: [string, string, unknown, number, RegExp?][] = [
    ['POST', path, 'no JSON', 400],
    ['POST', path, { ...home, address1: '' }, 422, /^Please enter an address\.$/],
    ['POST', path, { ...home, latitude: 'north' }, 422, /"latitude"/],
    ['POST', path, { ...home, latitude: 999 }, 422, /"latitude"/],
    [
      'POST',
      'api/v1/customer/metadata',
      `{"key":"a","value":${'['.repeat(20_000)}${']'.repeat(20_000)}}`,
      422,
    ],
    ['POST', `${path}/create-many`, { addresses: [home, { ...home, zip: 5 }] }, 422],
    ['PUT', `${path}/${id}`, { parking_notes: 'x'.repeat(1024 * 1024) }, 413],
    ['PUT', `${path}/${id}`, [], 422],
    ['PUT', 'api/v1/customer/settings', { profile: { email: 'nowhere' } }, 422],
  ];
  for (const [method, path, body, status, message = /./] of refused) {
    const answer = await ada.send(method, path, body);
    assert.equal(answer.status, status, `${method} ${path} ${JSON.stringify(body).slice(0, 60)}`);
    assert.match(answer.body.error.message, message);
  }
  assert.equal((await ada.get(path)).length, 1);
});

test('writes at the same time lose nothing', async (t) => {
  const ada = await signUp(await start(t));
  const { id } = await ada.post(path, home);
  const keys = Array.from({ length: 20 }, (_, index) => `field_${index}`);
  await Promise.all(keys.map((key) => ada.put(`${path}/${id}`, { custom_fields: { [key]: key } })));
  assert.deepEqual(Object.keys((await ada.get(`${path}/${id}`)).custom_fields).sort(), keys.sort());
});

test('lists come filtered, in pages, in the chosen order and with the fields asked for', async (t) => {
  const ada = await signUp(await start(t));
  const addresses = ['Salem', 'Bend', 'Salem', 'Salem'].map((city, index) => ({
    ...home,
    city,
    address2: `${index}`,
  }));
  const created: { id: number }[] = await ada.post(`${path}/create-many`, { addresses });
  const ids = created.map(({ id }) => id).reverse();
  await ada.put(`${path}/set-addresses-display-order`, { address_ids_in_order: ids });

  const query = 'filters[city]=Salem&page=2&per_page=2&fields=id,city&includes=plans';
  const { body, headers } = await ada.send('GET', `${path}?${query}`);
  assert.deepEqual(body, [{ city: 'Salem', id: ids[3], plans: [] }]);
  assert.deepEqual([headers.get('X-Total-Records'), headers.get('X-Total-Pages')], ['3', '2']);
});

test('a visitor gets an error body for everything that needs an account', async (t) => {
  const visitor = new Client(await start(t));
  for (const name of [
    'addresses',
    'homekeepers',
    'calendar-view',
    'ai-agents',
    'user-goals',
    'notifications',
  ]) {
    const { status, body } = await visitor.send('GET', `api/v1/customer/${name}`);
    assert.deepEqual([status, body.error.code], [403, 403], name);
  }
});

test('each property has prices of its own', async (t) => {
  const ada = await signUp(await start(t));
  const [here, there] = [await ada.post(path, home), await ada.post(path, home)];
  const prices = async (id: number) => {
    const table = await ada.get(`api/v1/customer/no-team-address-services?filters[address_ids]=${id}`);
    return table.slice(0, 3).map((row: { prices: { base_price: number } }) => row.prices.base_price);
  };
  const [, row] = await ada.get(`api/v1/customer/no-team-address-services?filters[address_ids]=${here.id}`);
  for (const price of [13000, 14000]) {
    await ada.post(`${path}/${here.id}/change-services-prices`, {
      new_prices: [{ no_team_address_service_id: row.id, price }],
    });
  }
  assert.deepEqual(await prices(here.id), [5000, 14000, 20000]);
  assert.deepEqual(await prices(there.id), [5000, 12500, 20000]);
});

test('deleting a property cancels its coming jobs, and keeps past jobs and bills', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const api = 'api/v1/customer';
  const history = async () => [
    await owner.get(`${api}/cleanings/history`),
    await owner.get(`${api}/invoices`),
    await owner.get(`${api}/notifications`),
  ];
  const { id } = (await owner.get(path)).find(
    (home: { address_name: string }) => home.address_name === 'La Jolla Cottage',
  );
  const here = ({ address_id }: { address_id: number }) => address_id === id;
  const [jobs, bills, news] = await history();
  assert.ok(jobs.some(here) && bills.some(here));
  const { id: account } = await owner.get(`${api}/me`);
  const asked = requestPro(server, account, {
    address_id: id,
    homekeeper_id: server.store.ids(pros, account)[0] ?? 0,
    service_type_key: 'regular_cleaning.one_hour',
    request_times: [{ date: '2099-01-05', times: ['10:00'] }],
  });

  const upsells = async () =>
    (await owner.get(`${api}/concierge-items?concierge_item_type_key=late_checkout&is_marked_done=false`))
      .length;
  assert.equal(await upsells(), 1);
  await owner.delete(`${path}/${id}`);
  assert.equal(await upsells(), 0);
  assert.equal(server.store.get(proRequests, account, asked.id)?.status, 'cancelled');
  const [jobsLeft, billsLeft, newsLeft] = await history();
  const finished = ({ job_progress }: { job_progress: string }) => job_progress === 'completed';
  assert.deepEqual(jobsLeft.filter(finished), jobs.filter(finished));
  const isOfUpsell = ({ title }: { title: string }) => title === 'New upsell request: Late Check-Out.';
  assert.deepEqual([billsLeft, newsLeft], [bills, news.filter((one: never) => !isOfUpsell(one))]);
  const { cleaning_id } = jobs.find((job: never) => here(job) && finished(job));
  const { job, booking } = await owner.get(`api/v1/me/jobs/cards/${cleaning_id}`);
  assert.equal(job.address_id, id);
  const { uuid } = await owner.post(`${api}/shared-links`, {
    link_origin_key: 'booking',
    link_origin_id: booking.id,
  });
  const { shared_link_data } = await owner.get(`api/v1/vesk-website/shared-links/${uuid}`);
  assert.equal(shared_link_data.address.address_name, 'La Jolla Cottage');
  const toDo = server.store.list(jobToDos, account).find(here) ?? assert.fail();
  await owner.put(`${api}/cleanings/${toDo.job_id}/to-dos`, {
    to_dos: [{ task_id: toDo.id, performance: 'not_performed' }],
  });
  assert.equal(server.store.get(jobToDos, account, toDo.id)?.customer_performance, 'not_performed');
  const parking = askForParking(server, account, { job_id: toDo.job_id, amount: 500 });
  const [latest] = await owner.get(`${api}/notifications`);
  assert.equal(latest.title, 'Your pro asks for $5.00 for parking at La Jolla Cottage.');
  await owner.put(`${api}/cleanings/${toDo.job_id}/parking-reimbursements/${parking.id}/response`, {
    status: 'approved',
  });
  // A pro may send the bill for their last work there later.
  const bill = { address_id: id, homekeeper_id: asked.homekeeper_id, amount: 9000 };
  assert.ok((await owner.get(`${api}/invoices/${sendBill(server, account, bill).id}`)).items.length);
  const days: { jobs: { address_id: number }[] }[] = await owner.get(`${api}/calendar-view`);
  assert.ok(!days.some((day) => day.jobs.some(here)));
});
