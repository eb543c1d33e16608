import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { createJob } from '../jobs/new-jobs.ts';
import { requestPro } from '../jobs/pro-requests.ts';
import { saveCard } from '../money/methods.ts';
import { acceptRequest } from '../outside/pros-asked.ts';
import { proSignsUp, proWrites } from '../outside/pros.ts';
import { prosToAsk } from '../pros/pros-to-ask.ts';
import { jobOfBooking } from '../records/job.ts';
import { stepsOf } from '../records/search-step.ts';
import { cardToken } from '../samples/cards.ts';
import { signInAs, signUp, start, type Client } from './client.ts';

const API = 'api/v1/customer';
const POOL = 12;
const DAY = '2040-05-07';

interface Entry {
  id: number;
  priority: number | null;
  object: { first_name?: string };
}

const addProperty = async (client: Client, country_code = 'US'): Promise<number> => {
  const home = { address1: '1 Elm Street', city: 'Austin', zip: '78704', add_state: 'TX', country_code };
  return (await client.post(`${API}/addresses`, home)).id;
};

const newPro = (name: string, address_ids: number[]) => ({
  name,
  email: `${name.toLowerCase()}@example.com`,
  add_to_address_homekeeper_list: { address_ids, service_type_ids: [POOL] },
});

const listPath = (property: number) => `${API}/addresses/${property}/homekeeper-list`;

/** An account with two properties, and Ann, Bo and Cy on the pool lists of both. */
async function pools(t: TestContext) {
  const server = await start(t);
  const client = await signUp(server);
  const account: number = (await client.get(`${API}/me`)).customer_account.id;
  const [home, cabin] = [await addProperty(client), await addProperty(client)];
  const homekeepers = ['Ann', 'Bo', 'Cy'].map((name) => newPro(name, [home, cabin]));
  const [ann, bo, cy] = await client.post(`${API}/homekeepers/create-many`, { homekeepers });

  const read = (property: number) => client.get(`${listPath(property)}?service_type_id=${POOL}`);
  const names = async (property: number) => {
    const nameOf = ({ object, priority }: Entry) => `${object.first_name ?? 'new'}${priority ?? ''}`;
    const list: Record<string, Entry[]> = await read(property);
    return Object.values(list).map((entries) => entries.map(nameOf).join(' '));
  };
  const asked = (address_id: number, date = DAY) =>
    prosToAsk(server.store, account, { address_id, service_type_id: POOL, date }).map((round) =>
      round.map((turn) => turn.homekeeper_id),
    );
  const rows = () => client.get(`${API}/team-address-services?filters[only_private_homekeepers]=true`);
  return { server, client, account, home, cabin, ann, bo, cy, read, names, asked, rows };
}

test('an added pro is listed once, before the Find New Pro slot, which is off outside the US', async (t) => {
  const { client, home, ann, names } = await pools(t);
  const again = { service_type_id: POOL, homekeeper_ids: [ann.id] };
  await client.post(`${listPath(home)}/add-homekeepers`, again);
  assert.deepEqual(await names(home), ['Ann1 Bo2 Cy3 new4', '', '']);

  assert.deepEqual(await names(await addProperty(client, 'PT')), ['Ann1 Bo2 Cy3', '', 'new']);
});

test('a new property begins with the lists that all others have', async (t) => {
  const { client, home, cabin, bo, names } = await pools(t);
  const findNewPros = (address_ids: number[], enabled: boolean) => {
    const settings = [{ address_ids, enabled, service_type_id: POOL }];
    return client.post(`${API}/address-homekeeper-priorities/set-dynamic-sa`, { settings });
  };
  const off = { service_type_id: POOL, homekeeper_ids: [bo.id] };
  await client.put(`${listPath(home)}/inactivate-homekeepers`, off);
  await client.post(`${API}/homekeepers`, newPro('Di', [cabin]));
  await findNewPros([home], false);
  const later = await addProperty(client);
  assert.deepEqual(await names(later), ['Ann1 Cy3 new5', '', '']);

  await findNewPros([cabin, later], false);
  assert.deepEqual(await names(await addProperty(client)), ['Ann1 Cy3', '', 'new']);
});

test('a pro who was added for all properties also works at later ones, even after a move', async (t) => {
  const client = await signUp(await start(t));
  const home = await addProperty(client);
  const forThisOne = { address_id: home, service_type_ids: [POOL] };
  await client.post(`${API}/homekeepers`, {
    ...newPro('Ann', []),
    add_to_address_homekeeper_list: forThisOne,
  });
  const bo = await client.post(`${API}/homekeepers`, newPro('Bo', [home]));
  const asked = async (property: number) => {
    const { favorited } = await client.get(`${listPath(property)}?service_type_id=${POOL}`);
    return favorited.map(({ object }: Entry) => object.first_name);
  };
  const cabin = await addProperty(client);
  assert.deepEqual(await asked(cabin), ['Bo', undefined]);

  // Who is put on each list by hand is for these alone.
  const byHand = {
    service_type_id: POOL,
    homekeeper_ids: [(await client.post(`${API}/homekeepers`, newPro('Cy', []))).id],
  };
  for (const id of [home, cabin]) await client.post(`${listPath(id)}/add-homekeepers`, byHand);
  for (const id of [home, cabin]) await client.delete(`${API}/addresses/${id}`);
  const next = await addProperty(client);
  assert.deepEqual(await asked(next), ['Bo', undefined]);

  await client.put(`${listPath(next)}/inactivate-homekeepers`, {
    service_type_id: POOL,
    homekeeper_ids: [bo.id],
  });
  assert.deepEqual(await asked(await addProperty(client)), [undefined]);
});

test('a saved list reads back as sent and decides the order of requests', async (t) => {
  const { client, home, cabin, ann, bo, cy, read, names, asked } = await pools(t);
  const [first, second, third, slot] = (await read(home)).favorited;
  const list = {
    service_type_id: POOL,
    favorited: [third, first].map((entry) => ({ ...entry, priority: 1 })),
    approved: [{ ...second, priority: null }],
    blocked: [{ ...slot, priority: null }],
  };
  assert.equal((await client.send('PUT', listPath(cabin), list)).status, 422);
  await client.put(listPath(home), list);
  assert.deepEqual(await names(home), ['Cy1 Ann1', 'Bo', 'new']);
  assert.deepEqual(asked(home), [[cy.id, ann.id], [bo.id]]);
  assert.deepEqual(asked(cabin), [[ann.id], [bo.id], [cy.id], [null]]);

  const settings = [{ address_ids: [home], enabled: true, service_type_id: POOL }];
  await client.post(`${API}/address-homekeeper-priorities/set-dynamic-sa`, { settings });
  assert.deepEqual(asked(home).at(-1), [bo.id, null]);
});

test('a pro at their daily limit is not asked on that day', async (t) => {
  const { server, client, account, home, cabin, ann, asked } = await pools(t);
  const limit = { team_id: ann.main_team_id, key: 'max_scheduled_jobs_per_day' };
  await client.put(`${API}/team-settings`, { ...limit, value: 1 });
  assert.deepEqual(asked(home)[0], [ann.id]);

  const order = { address_id: cabin, service_type_key: 'pool_cleaning.one_hour' };
  const { job } = createJob(server, account, order, { date: DAY, time: '10:00', homekeeper_ids: [ann.id] });
  assert.ok(!asked(home).flat().includes(ann.id));
  assert.deepEqual(asked(home, '2040-05-08')[0], [ann.id]);
  // Who has the job that is moved is asked first.
  saveCard(server.store, account, cardToken());
  const { booking_id } = await client.post(`${API}/bookings`, {
    address_id: cabin,
    booking: {
      service_type_key: order.service_type_key,
      start_date_no_earlier_than: DAY,
      start_time_no_earlier_than: '12:00',
      end_date_no_later_than: DAY,
      end_time_no_later_than: '18:00',
    },
    reschedule_booking_id: job.booking_id,
  });
  const [first] = stepsOf(server.store, account, jobOfBooking(server.store, account, booking_id));
  assert.equal(first?.homekeeper_id, ann.id);

  await client.put(`${API}/team-settings`, { ...limit, value: -1 });
  assert.deepEqual(asked(home)[0], [ann.id]);
});

test('a blocked pro is blocked on every list until the block is lifted', async (t) => {
  const { client, home, cabin, ann, read, names, rows } = await pools(t);
  const before = await read(home);
  await client.post(`${API}/blacklisted-homekeepers`, { homekeeper_ids: [ann.id] });
  assert.deepEqual(await names(cabin), ['Bo2 Cy3 new4', '', 'Ann']);
  const [listed] = await client.get(`${API}/homekeepers?includes=address_homekeeper_priorities`);
  assert.deepEqual(listed.address_homekeeper_priorities, []);
  assert.equal((await rows()).length, 4);

  const adding = { service_type_id: 1, homekeeper_ids: [ann.id] };
  assert.equal((await client.send('POST', `${listPath(home)}/add-homekeepers`, adding)).status, 422);
  assert.equal((await client.send('PUT', listPath(home), { service_type_id: POOL, ...before })).status, 422);

  const [block] = await client.get(`${API}/blacklisted-homekeepers`);
  await client.post(`${API}/blacklisted-homekeepers/${block.id}/inactivate`);
  assert.deepEqual(await names(cabin), ['Bo2 Cy3 new4', 'Ann', '']);
});

test('a block ends the requests that went to that pro alone, and says so', async (t) => {
  const { server, client, account, home, ann, bo } = await pools(t);
  const [forAnn, forBo] = [ann, bo].map(({ id }) =>
    requestPro(server, account, {
      address_id: home,
      homekeeper_id: id,
      service_type_key: 'regular_cleaning.one_hour',
      request_times: [{ date: DAY, times: ['10:00'] }],
    }),
  );
  await client.post(`${API}/blacklisted-homekeepers`, { homekeeper_ids: [ann.id] });
  const cards = await client.get(`${API}/addresses/${home}/cards/list`);
  assert.deepEqual(
    cards.map(({ id }: { id: string }) => id),
    [`pending_availability_request-${forBo?.id}`],
  );
  const news = await client.get(`${API}/notifications`);
  assert.match(news[0].title, /^Your request to Ann .* has ended/);
  const answer = { request_id: forAnn?.id ?? 0, date: DAY, time: '10:00' };
  assert.throws(() => acceptRequest(server, account, answer), /already been answered/);
});

test('what is refused changes nothing', async (t) => {
  const { server, client, account, home, ann, bo, rows } = await pools(t);
  const stranger = await signUp(server);
  const foreignHome = await addProperty(stranger);
  const foreignPro = await stranger.post(`${API}/homekeepers`, newPro('Ann', [foreignHome]));
  const [foreignRow] = await stranger.get(`${API}/team-address-services`);
  proSignsUp(server, account, { homekeeper_id: bo.id });
  await client.post(`${API}/feature-requests`, { key: 'locks', note: '' });

  const state = async () => [
    await rows(),
    await client.get(`${API}/homekeepers?includes=address_homekeeper_priorities`),
  ];
  const before = await state();
  const [row] = await rows();
  const limit = { key: 'max_scheduled_jobs_per_day', value: 2 };
  const cases: [method: string, path: string, body: object, status: number][] = [
    ['POST', 'homekeepers/create-many', { homekeepers: [newPro('Di', [home]), newPro('ANN', [home])] }, 422],
    ['POST', 'homekeepers', newPro('Di', [home, foreignHome]), 404],
    ['POST', 'homekeepers', { ...newPro('Di', [home]), email: '' }, 422],
    ['PUT', `homekeepers/${ann.id}`, { profile: { name: 'Ann', email: bo.email } }, 422],
    ['PUT', `homekeepers/${bo.id}`, { profile: { name: 'Bob', email: bo.email } }, 422],
    ['POST', 'team-address-services/batch-update', { ids: [row.id], price: -1 }, 422],
    ['POST', 'team-address-services/batch-update', { ids: [row.id, foreignRow.id], price: 4550 }, 404],
    ['POST', 'blacklisted-homekeepers', { homekeeper_ids: [ann.id, foreignPro.id] }, 404],
    ['PUT', 'team-settings', { ...limit, team_id: ann.main_team_id, value: -2 }, 422],
    ['PUT', 'team-settings', { ...limit, team_id: foreignPro.main_team_id }, 404],
    ['POST', 'feature-requests', { key: 'locks' }, 422],
  ];
  for (const [method, path, body, status] of cases) {
    assert.equal((await client.send(method, `${API}/${path}`, body)).status, status, JSON.stringify(body));
  }
  assert.deepEqual(await state(), before);
});

test('the first page of a conversation ends with its newest message', async (t) => {
  const { server, client, account, ann, bo } = await pools(t);
  for (const text of ['one', 'two', 'three']) proWrites(server, account, { homekeeper_id: ann.id, text });
  proWrites(server, account, { homekeeper_id: bo.id, text: 'other' });
  const path = `${API}/shared-inbox/messages?filters[team_id]=${ann.main_team_id}&per_page=2`;
  const texts = async (page: number) =>
    (await client.get(`${path}&page=${page}`)).map(
      (message: { content: { text: string } }) => message.content.text,
    );
  assert.deepEqual([await texts(1), await texts(2)], [['two', 'three'], ['one']]);
});

test('a group manager has the lists, rows and bills of their own properties only', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const own = new Set((await manager.get(`${API}/addresses`)).map(({ id }: { id: number }) => id));
  const isOwn = ({ address_id }: { address_id: number }) => own.has(address_id);
  for (const path of ['team-address-services', 'address-homekeeper-priorities', 'invoices']) {
    assert.deepEqual(await manager.get(`${API}/${path}`), (await owner.get(`${API}/${path}`)).filter(isOwn));
  }

  const rows = await owner.get(`${API}/team-address-services`);
  const other = rows.find((row: { address_id: number }) => !isOwn(row));
  const update = await manager.send('POST', `${API}/team-address-services/batch-update`, {
    ids: [other.id],
    price: 1,
  });
  assert.equal(update.status, 404);
  assert.equal((await manager.send('GET', listPath(other.address_id))).status, 404);
});
