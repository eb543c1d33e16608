import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { DateTime } from 'luxon';
import { createJob } from '../jobs/new-jobs.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { sendBill, sendProposal } from '../outside/pros.ts';
import { addClient } from '../outside/pros-clients.ts';
import { property, sanFrancisco } from '../samples/properties.ts';
import { Client, signIn, signUp, start } from './client.ts';

const PUBLIC = 'api/v1/vesk-website';
const client = { first_name: 'Dana', last_name: 'Whitfield', email: 'dana@example.com' };
const proNamed = (name: string) => ({ name, team_name: name, email: `${name}@example.com`, phone: null });
const home = property(sanFrancisco, ['Home', '268 Chenery Street', '94131', 37.7383, -122.4267, 3, 2]);

async function withClient(t: TestContext) {
  const server = await start(t);
  const added = addClient(server, { pro: proNamed('Ines'), client, properties: [home, home] });
  const propose = (change: Partial<Parameters<typeof sendProposal>[2]> = {}) =>
    `${PUBLIC}/proposals/${
      sendProposal(server, added.account_id, {
        homekeeper_id: added.homekeeper_id,
        address_ids: added.address_ids,
        service_type_key: 'regular_cleaning.four_hours',
        service_name: 'spring cleaning',
        description: 'Everything.',
        price: 24_000,
        ...change,
      }).uuid
    }`;
  const visitor = new Client(server);
  const readHub = () => visitor.get(`${PUBLIC}/client-hubs/${added.hub_uuid}`);
  const claim = () => signUp(server, { email: client.email });
  return { server, visitor, propose, readHub, claim, ...added };
}

test('a proposal is answered once, and disappears once it is rejected or 30 days old', async (t) => {
  const { visitor, propose, readHub, claim } = await withClient(t);
  const ago = (days: number) => ({ created_at: DateTime.utc().minus({ days }).toISO() });
  const [accepted, rejected, open, old] = [propose(), propose(), propose(ago(29)), propose(ago(31))];
  await visitor.put(`${accepted}/accept`, {});
  await visitor.put(`${rejected}/reject`, {});

  for (const [method, path, status] of [
    ['GET', open, 200],
    ['PUT', `${accepted}/accept`, 200],
    ['PUT', `${accepted}/reject`, 422],
    ['GET', rejected, 404],
    ['PUT', `${rejected}/accept`, 404],
    ['GET', old, 404],
    ['PUT', `${old}/accept`, 404],
  ] as const) {
    assert.equal((await visitor.send(method, path)).status, status, `${method} ${path}`);
  }
  const hub = await readHub();
  assert.deepEqual(hub.pending_proposals, [await visitor.get(open)]);
  assert.deepEqual(hub.accepted_proposals, [await visitor.get(accepted)]);
  const listed: { status: string }[] = await (await claim()).get('api/v1/customer/proposals');
  assert.deepEqual(
    listed.map(({ status }) => status),
    ['accepted', 'pending'],
  );
});

test("an accepted proposal is the pro's service at its properties only", async (t) => {
  const { visitor, propose, claim, address_ids } = await withClient(t);
  const proposal = propose({
    address_ids: address_ids.slice(1),
    service_type_key: 'carpet_cleaning.one_hour',
  });
  const { team_service_key } = (await visitor.get(proposal)).service_details;
  const owner = await claim();
  const offered = async () =>
    (await owner.get('api/v1/customer/team-address-services?includes=proposal'))
      .filter((row: { key: string }) => row.key === team_service_key)
      .map(({ address_id, name, proposal }: Record<string, unknown>) => [address_id, name, proposal]);

  assert.deepEqual(await offered(), []);
  await visitor.put(`${proposal}/accept`, {});
  const terms = { description: 'Everything.', proposable: { client_price: 24_000 } };
  assert.deepEqual(await offered(), [[address_ids[1], 'spring cleaning', terms]]);
});

test('an accepted proposal replaces the earlier one for the same service, at its properties', async (t) => {
  const { visitor, propose, readHub, address_ids } = await withClient(t);
  const accepted = async () => {
    const { accepted_proposals } = await readHub();
    return Object.fromEntries(
      accepted_proposals.map(({ service_details, customer }: Record<string, Record<string, unknown>>) => [
        service_details?.['price'],
        customer?.['address_ids'],
      ]),
    );
  };
  await visitor.put(`${propose()}/accept`, {});
  await visitor.put(`${propose({ service_type_key: 'pool_cleaning.one_hour', price: 7000 })}/accept`, {});

  const [home, flat] = address_ids;
  const dearer = propose({ service_name: 'move-out cleaning', price: 40_000, address_ids: [home!] });
  const { takes_place_of } = await visitor.get(dearer);
  assert.deepEqual(takes_place_of, [{ service_name: 'spring cleaning', price: 24_000 }]);
  await visitor.put(`${dearer}/accept`, {});
  assert.deepEqual(await accepted(), { 40_000: [home], 7000: address_ids, 24_000: [flat] });
  await visitor.put(`${propose({ price: 26_000 })}/accept`, {});
  assert.deepEqual(await accepted(), { 26_000: address_ids, 7000: address_ids });
});

test('until it is accepted, a proposal names the service of the pro that it replaces, with its rate', async (t) => {
  const { server, visitor, propose, claim, account_id, homekeeper_id, address_ids } = await withClient(t);
  const service_type_key = 'regular_cleaning.two_and_a_half_hours';
  const spring = propose({ service_type_key });
  const told = async () => (await visitor.get(spring)).takes_place_of;
  assert.deepEqual(await told(), []);

  const owner = await claim();
  const rows = 'api/v1/customer/team-address-services';
  const [{ id, address_id }] = await owner.get(rows);
  await owner.post(`${rows}/batch-update`, { ids: [id], price: 9500 });
  const other = address_ids.find((property) => property !== address_id) ?? 0;
  const start = { date: addDays(todayAt(home), 1), time: '10:00', homekeeper_ids: [homekeeper_id] };
  createJob(server, account_id, { address_id: other, service_type_key }, start);
  const service_name = '2.5 hour cleaning';
  assert.deepEqual(await told(), [
    { service_name, price: 9500 },
    { service_name, price: null },
  ]);
  await visitor.put(`${spring}/accept`, {});
  assert.deepEqual(await told(), []);
});

test('a new customer takes over the account that a pro has entered, but never an active one', async (t) => {
  const { server, visitor, readHub, claim, address_ids, hub_uuid } = await withClient(t);
  const [mail] = await visitor.get(`local/mails?to=${client.email}`);
  assert.ok(mail.text.endsWith(` ${server.address}/client/${hub_uuid}`));
  assert.equal((await readHub()).client_hub_details.customer.state, 'pending');
  await assert.rejects(signIn(server, client.email, ''));

  const properties: { id: number }[] = await (await claim()).get('api/v1/customer/addresses');
  assert.deepEqual(
    properties.map(({ id }) => id),
    address_ids,
  );
  assert.equal((await readHub()).client_hub_details.customer.state, 'active');
  await assert.rejects(
    signUp(server, { email: client.email, password: 'another one' }),
    /already been taken/,
  );
});

test('an outside identity takes over the account that a pro has entered, but only once', async (t) => {
  const { visitor, account_id } = await withClient(t);
  const enter = (sub: string) => {
    const claims = Buffer.from(JSON.stringify({ sub, email: client.email })).toString('base64url');
    return { grant_type: 'password', provider_name: 'google', provider_token: `.${claims}.` };
  };
  const { customer_id, is_new_user } = await visitor.post('api/v1/token', enter('dana'));
  assert.deepEqual([customer_id, is_new_user], [account_id, false]);
  assert.equal((await visitor.send('POST', 'api/v1/token', enter('stranger'))).status, 409);
});

test('a proposal ends with the last of its properties', async (t) => {
  const { visitor, propose, readHub, claim, address_ids } = await withClient(t);
  const [gone, left] = [propose({ address_ids: address_ids.slice(1) }), propose()];
  await (await claim()).delete(`api/v1/customer/addresses/${address_ids[1]}`);
  assert.equal((await visitor.send('PUT', `${gone}/accept`)).status, 404);
  assert.deepEqual((await readHub()).pending_proposals, [await visitor.get(left)]);
});

test("a client's hub shows nothing of another pro, and no link that opens a bill", async (t) => {
  const { server, propose, readHub, account_id, homekeeper_id, address_ids } = await withClient(t);
  const other = addClient(server, { pro: proNamed('Olaf'), client, properties: [] }).homekeeper_id;
  const [address_id = 0] = address_ids;
  const inDays = (days: number) => addDays(todayAt(home), days);
  for (const [pro, days] of [
    [other, 2],
    [homekeeper_id, 9],
    [homekeeper_id, 5],
  ] as const) {
    const order = { address_id, service_type_key: 'regular_cleaning.one_hour' };
    createJob(server, account_id, order, { date: inDays(days), time: '10:00', homekeeper_ids: [pro] });
  }
  const { uuid } = sendBill(server, account_id, { homekeeper_id, address_id, amount: 9000 });
  sendBill(server, account_id, { homekeeper_id: other, address_id, amount: 100 });
  propose({ homekeeper_id: other });

  const hub = await readHub();
  assert.deepEqual(
    hub.pending_invoices.map((bill: { amount_due: number }) => bill.amount_due),
    [9000],
  );
  assert.ok(!JSON.stringify(hub).includes(uuid));
  assert.deepEqual(hub.pending_proposals, []);
  assert.deepEqual(hub.next_job, { start_date: inDays(5) });
});
