import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { DateTime } from 'luxon';
import { addList } from '../checklists/cards.ts';
import { categoryNamed } from '../inventory/catalogue.ts';
import { addReservation } from '../outside/guests.ts';
import { sections, toDos } from '../records/checklist.ts';
import { issueReportAttachments, issueReports } from '../records/issue-report.ts';
import type { RunningServer } from '../server.ts';
import { createSource } from '../stays/sources.ts';
import { signInAs, signUp, start } from './client.ts';

const api = 'api/v1/customer';
const path = `${api}/room-objects`;
const models = `${api}/genome/object-models`;
const maintenances = `${api}/room-object-maintenance-instances`;
const paper = categoryNamed('Toilet Paper').id;
const refrigerator = categoryNamed('Refrigerator').id;

const idsOf = (records: { id: number }[]) => records.map(({ id }) => id);

/** A new account with two properties. */
async function hostOn(server: RunningServer) {
  const client = await signUp(server);
  const place = { address1: '1 Dock Road', city: 'Salem', zip: '97301', add_state: 'OR', country_code: 'US' };
  const addresses = await client.post(`${api}/addresses/create-many`, { addresses: [place, place] });
  const [home = 0, cabin = 0] = idsOf(addresses);
  const account = Number((await client.get(`${api}/me`)).customer_account.id);
  const add = (item: object = {}) =>
    client.post(`${path}/create-many`, { address_id: home, category_id: paper, ...item });
  return { server, client, account, home, cabin, add };
}
const host = async (t: TestContext) => hostOn(await start(t));

test('items are added to many properties as a form sends them, all or none', async (t) => {
  const { client, home, cabin } = await host(t);
  const room_objects = [
    {
      category_id: paper,
      min_quantity: '8',
      current_quantity: '16',
      max_quantity: '',
      max_restocking_price: 1234.5,
    },
    { category_id: refrigerator, installation_date: '01/01/2019', min_quantity: '3' },
  ];
  for (const wrong of [
    { address_ids: [home, 999_999], room_objects },
    { address_ids: [home], room_objects: [...room_objects, { category_id: 999_999 }] },
    { address_ids: [], room_objects },
  ]) {
    assert.ok([404, 422].includes((await client.send('POST', `${path}/create-many`, wrong)).status));
  }
  assert.deepEqual(await client.get(path), []);

  await client.post(`${path}/create-many`, { address_ids: [home, cabin], room_objects });
  const [supply, asset, ...more] = await client.get(
    `${path}?includes=with_address_details&filters[address_id]=${cabin}`,
  );
  assert.deepEqual(more, []);
  assert.partialDeepStrictEqual(supply, {
    name: 'Toilet Paper',
    consumable: true,
    address: { id: cabin },
    max_restocking_price: 1234.5,
    min_quantity: 8,
    current_quantity: 16,
    max_quantity: null,
  });
  assert.partialDeepStrictEqual(asset, {
    installation_date: '2019-01-01',
    min_quantity: null,
    model: { kind: 'generic' },
  });
  assert.equal((await client.get(`${path}?filters[consumable]=false&filters[name_search]=FRIG`)).length, 2);
});

test('an update changes only the fields that it sends, and the history and the notes name their author', async (t) => {
  const { client, add } = await host(t);
  const { id } = await add({
    current_quantity: 5,
    max_quantity: 9,
    restocking_notes: 'Soft',
    custom_fields: { a: 1 },
  });
  const change = { current_quantity: '0', max_quantity: null, custom_fields: { b: 2 } };
  await client.put(`${path}/${id}`, change);
  await client.put(`${path}/${id}`, change);
  const on = { type: 'room_object', object_id: id };
  await client.post(`${api}/text-notes`, { text_notes: [{ ...on, body: 'Under the sink' }] });
  await client.post(`${api}/photo-notes`, { photo_notes: [{ ...on, s3_photo_url_key: 'shelf' }] });

  const item = await client.get(`${path}/${id}?includes=with_change_history,text_notes,photo_notes`);
  const { current_user } = await client.get(`${api}/me`);
  const author = {
    created_by_type: 'CustomerMember',
    created_by_id: current_user.id,
    user: { last_name: 'Moss' },
  };
  assert.partialDeepStrictEqual(item, {
    current_quantity: 0,
    max_quantity: null,
    restocking_notes: 'Soft',
    custom_fields: { a: 1, b: 2 },
    change_history: [{ data: { current_quantity: [5, 0] }, recorded_by: { first_name: 'Ada' } }],
    text_notes: [author],
    photo_notes: [author],
  });
  assert.equal(item.change_history.length, 1);
});

test('wrong input and records of another account are refused, and nothing changes', async (t) => {
  const { server, client, add } = await host(t);
  const other = await hostOn(server);
  const item = await add();
  const foreign = await other.add();
  const model = await other.client.post(models, { category_id: paper, name: 'Soft', model: 'Soft' });
  const shop = createSource(server.store, other.account, {
    name: 'Linen Shelf',
    format: 'concierge_integration',
  });
  const list = addList(server.store, other.account, { title: 'Theirs' });
  const address_task_lists = [{ address_task_list_id: list.id, address_task_group_ids: [] }];
  const cases: [object, RegExp][] = [
    ...[-1, 1.5, 'many', true].map((count): [object, RegExp] => [
      { current_quantity: count },
      /whole number/,
    ]),
    [{ min_restocking_price: -0.01 }, /price/],
    [{ installation_date: '13/45/2019' }, /date/],
    [{ model_id: (await client.get(`${models}?category_id=${refrigerator}`))[1].id }, /model/],
    [{ model_id: model.id }, /model/],
    [{ warehouse_room_object_id: item.id }, /itself/],
    [{ warehouse_room_object_id: foreign.id }, /pull from/],
    [{ where_to_order: `integration:${shop.id}` }, /integration/],
    [{ inventory_settings: { strategies: [{ type: 'task', address_task_lists }] } }, /checklist/],
  ];
  for (const [change, message] of cases) {
    const { status, body } = await client.send('PUT', `${path}/${item.id}`, { ...change, name: 'Changed' });
    assert.equal(status, 422, JSON.stringify(change));
    assert.match(body.error.message, message);
  }
  assert.deepEqual(await client.get(`${path}/${item.id}`), item);
  const note = { type: 'room_object', object_id: foreign.id, body: 'Mine' };
  assert.equal((await client.send('POST', `${api}/text-notes`, { text_notes: [note] })).status, 404);
  assert.equal((await client.send('POST', `${path}/${foreign.id}/inactivate`, {})).status, 404);
  assert.ok(!idsOf(await client.get(`${models}?category_id=${paper}`)).includes(model.id));
});

test('low stock makes one task at a time, and the property counts it', async (t) => {
  const { server, client, account, home, add } = await host(t);
  const { id } = await add({ min_quantity: 5, current_quantity: 5 });
  const tasksAt = async (current_quantity: number | null) => {
    await client.put(`${path}/${id}`, { current_quantity });
    return server.store.list(issueReports, account);
  };
  assert.deepEqual(await tasksAt(5), []);
  const [{ id: task } = assert.fail()] = await tasksAt(4);
  assert.partialDeepStrictEqual(await client.get(`${api}/issue-reports`), [
    { address_id: home, issue_report_type: { name: 'low_inventory' } },
  ]);
  assert.partialDeepStrictEqual(server.store.list(issueReportAttachments, account), [
    { issue_report_id: task, attachable_id: id },
  ]);
  await tasksAt(3);
  const [done] = await tasksAt(9);
  assert.deepEqual(
    [done?.status, done?.description],
    ['done', 'The count is 9, no longer below the minimum of 5.'],
  );
  const [, second = assert.fail()] = await tasksAt(1);

  // Somebody has seen to it, and decides when it is done.
  await client.put(`${api}/issue-reports/${second.id}`, { params: { urgency: 'high' } });
  const [, kept] = await tasksAt(6);
  assert.deepEqual(
    [kept?.status, kept?.description],
    ['reported', 'The count is 6, no longer below the minimum of 5.'],
  );
  assert.match((await tasksAt(1))[1]?.description ?? '', /^The count is 1, below/);
  await client.post(`${api}/issue-reports/${second.id}/resolve`);
  assert.equal((await tasksAt(2)).length, 2);
  assert.equal((await tasksAt(null)).length, 3);
  assert.equal(
    (await client.get(`${api}/addresses/${home}?includes=low_inventory_count`)).low_inventory_count,
    1,
  );
});

test('a guest who leaves has used whole units, not below 0 and not when that is switched off', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T18:00Z') });
  const { server, client, account, home, cabin, add } = await host(t);
  const auto = (amount_per_reservation: string) => ({
    current_quantity: 10,
    inventory_settings: { strategies: [{ type: 'auto', amount_per_reservation }] },
  });
  const first = await add(auto('1.5'));
  await add(auto('6'));
  await add(auto(''));
  await add({ ...auto('1'), address_id: cabin });
  const countsAfterStay = async (check_in_date: string, check_out_date: string) => {
    addReservation(server, account, { address_id: home, check_in_date, check_out_date });
    t.mock.timers.setTime(Date.parse(`${check_out_date}T20:00Z`));
    return (await client.get(path)).map((item: typeof first) => item.current_quantity);
  };

  assert.deepEqual(await countsAfterStay('2027-01-04', '2027-01-05'), [8, 4, 10, 10]);
  await client.put(`${path}/${first.id}`, { inventory_settings: { strategies: [] } });
  assert.deepEqual(await countsAfterStay('2027-01-05', '2027-01-06'), [8, 0, 10, 10]);
});

test('a card counts an item for as long as an item with this name needs it', async (t) => {
  const { server, client, account, home, cabin, add } = await host(t);
  const { store } = server;
  const card = store.create(sections, account, { name: 'Bathroom' });
  const list = addList(store, account, { title: 'Turnover', card_ids: [card.id] });
  const address_task_lists = [{ address_task_list_id: list.id, address_task_group_ids: [card.id] }];
  await add({
    address_id: [home, cabin],
    inventory_settings: { strategies: [{ type: 'task', address_task_lists }] },
  });
  const [first, second] = idsOf(await client.get(path));
  const counted = () => store.list(toDos, account).map(({ counts }) => counts?.name);
  assert.deepEqual(counted(), ['Toilet Paper']);
  assert.deepEqual(
    (await client.get(`${path}/${first}?includes=with_address_task_lists`)).address_task_lists,
    [{ id: list.id, title: 'Turnover', address_task_groups: [card] }],
  );

  await client.put(`${path}/${first}`, { name: 'Soft Paper' });
  assert.deepEqual(counted(), ['Toilet Paper', 'Soft Paper']);
  await client.post(`${path}/${second}/inactivate`);
  assert.deepEqual(counted(), ['Soft Paper']);

  store.remove(sections, account, card.id);
  const { inventory_settings } = await client.get(`${path}/${first}`);
  await client.put(`${path}/${first}`, { inventory_settings });
});

test('a maintenance is due again after its interval, and only a completed one counts as done', async (t) => {
  const { client, home, add } = await host(t);
  const { id: room_object_id } = await add({ category_id: categoryNamed('Water Heater').id });
  const due = async () =>
    (await client.get(`${maintenances}/to-do?address_id=${home}&upcoming_days=9000`))[0];
  const first = await due();
  assert.ok(first.maintenance.steps.length);
  const report = (status: string, maintained_at: string) =>
    client.post(maintenances, {
      maintenance_id: first.maintenance.id,
      room_object_id,
      status,
      maintained_at,
    });

  await report('skipped', new Date().toJSON());
  const inAYear = DateTime.fromISO(first.due_date).plus({ years: 1 }).toISODate();
  assert.partialDeepStrictEqual(await due(), { due_date: inAYear, last_maintenance_at: null });
  await report('completed', '2020-05-04');
  const done = await due();
  assert.equal(done.next_due_date, '2021-05-04');
  assert.match(done.last_maintenance_at, /^2020-05-04/);
  const past = await client.get(
    `${maintenances}?address_id=${home}&filters[room_object_ids]=${room_object_id}`,
  );
  assert.equal(past.length, 2);
});

test('a deleted item loses its maintenances and links', async (t) => {
  const { server, client, account, home, cabin, add } = await host(t);
  const [stock, asset] = [await add({ min_quantity: 1 }), await add({ category_id: refrigerator })];
  const refilled = await add({ address_id: cabin, warehouse_room_object_id: stock.id });
  for (const { id } of [stock, asset]) await client.post(`${path}/${id}/inactivate`);
  assert.deepEqual(await client.get(path), [{ ...refilled, warehouse_room_object_id: null }]);
  assert.deepEqual(await client.get(`${maintenances}/to-do?address_id=${home}&upcoming_days=730`), []);
  assert.deepEqual(server.store.list(issueReportAttachments, account), []);
  assert.equal(server.store.list(issueReports, account).length, 1);
});

test('models are found by all chosen characteristics, and a new item takes the name of its model', async (t) => {
  const { client, add } = await host(t);
  const types = await client.get(`${api}/genome/characteristic-types?category_id=${refrigerator}`);
  const characteristic_ids = idsOf([types[0].characteristics[0], types[1].characteristics[1]]);
  const own = await client.post(models, {
    category_id: refrigerator,
    name: 'X1',
    model: 'X1',
    characteristic_ids,
  });
  const filter = characteristic_ids.map((id) => `&filters[characteristic_id][]=${id}`).join('');
  const found: { model: string }[] = await client.get(`${models}?category_id=${refrigerator}${filter}`);
  assert.deepEqual(
    found.map(({ model }) => model),
    ['RF-2610', 'X1'],
  );
  assert.partialDeepStrictEqual(await add({ category_id: refrigerator, model_id: own.id }), {
    name: 'X1',
    model: { kind: 'specific', characteristics: [{ name: 'French Door' }, { name: 'White' }] },
  });
});

test('a custom value has the type and the default of its field, and is deleted with the field', async (t) => {
  const { client, home, add } = await host(t);
  const records = { RoomObject: `${path}/${(await add()).id}`, Address: `${api}/addresses/${home}` };
  for (const [model_type, record] of Object.entries(records)) {
    const definition = {
      field_name: 'Shelf',
      field_type: 'integer',
      is_visible_to_homekeeper: false,
      model_type,
    };
    const { id, field_key: key } = await client.post(`${api}/custom-fields`, {
      ...definition,
      default_value: '',
    });
    const field = `${api}/custom-fields/${id}`;
    const values = async () => (await client.get(record)).custom_fields;
    const set = async (value: unknown) =>
      (await client.send('PUT', record, { custom_fields: { [key]: value } })).status;
    const define = async (change: object) => (await client.send('PUT', field, change)).status;

    assert.deepEqual(await values(), { [key]: null });
    assert.deepEqual(
      [await define({ default_value: 'top' }), await define({ default_value: '3' })],
      [422, 200],
    );
    assert.deepEqual(await values(), { [key]: 3 });
    assert.deepEqual([await set('top'), await set('7')], [422, 200]);
    assert.deepEqual(await values(), { [key]: 7 });
    assert.equal(await define({ field_type: 'boolean', default_value: null }), 422);
    await define({ field_type: 'string' });
    assert.deepEqual(await values(), { [key]: '7' });
    await client.delete(field);
    assert.deepEqual(await values(), {});
  }
});

test('rooms are added, changed and deleted at their own property', async (t) => {
  const { client, home, cabin } = await host(t);
  const rooms = `${api}/addresses/${home}/rooms`;
  const read = () =>
    client.get(`api/v1/instructions/addresses/${home}/address-rooms?includes=characteristics`);
  const address_rooms = [
    { name: 'Den', floor: '2', category: 'Living Room' },
    { name: 'Hall', floor: null, category: 'hall' },
  ];
  const [den, hall] = idsOf(await client.post(rooms, { address_rooms }));
  await client.put(`${rooms}/${hall}`, { address_room: { name: 'Entry', floor: 1, category: 'Mud Room' } });
  assert.partialDeepStrictEqual(await read(), [
    { name: 'Entry', floor: 1, category: 'mud_room' },
    { name: 'Den', floor: 2, category: 'living_room' },
  ]);
  assert.equal((await client.send('DELETE', `${api}/addresses/${cabin}/rooms/${den}`)).status, 422);
  await client.delete(`${rooms}/${den}`);
  assert.deepEqual(idsOf(await read()), [hall]);
});

test('a group manager acts at the properties of their groups, and defines no fields', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const own = await manager.get(path);
  const all: { id: number; address_id: number }[] = await owner.get(path);
  const foreign = all.find(({ id }) => !idsOf(own).includes(id)) ?? assert.fail();
  const [field] = await manager.get(`${api}/custom-fields`);
  const answers = [
    await manager.send('PUT', `${path}/${own[0].id}`, { current_quantity: 20 }),
    await manager.send('PUT', `${path}/${foreign.id}`, { current_quantity: 20 }),
    await manager.send('POST', `${path}/create-many`, { address_id: foreign.address_id, category_id: paper }),
    await manager.send('GET', `api/v1/instructions/addresses/${foreign.address_id}/address-rooms`),
    await manager.send('DELETE', `${api}/custom-fields/${field.id}`),
  ];
  assert.deepEqual(
    answers.map(({ status }) => status),
    [200, 404, 404, 404, 403],
  );
});
