import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import type { Work } from '../jobs/new-jobs.ts';
import { categoryNamed } from '../inventory/catalogue.ts';
import { completeJob, markToDo, reportProgress } from '../outside/pros-at-work.ts';
import { addresses } from '../records/address.ts';
import { pros } from '../records/pro.ts';
import { Place } from '../samples/place.ts';
import { addSamples } from '../samples/samples.ts';
import { Store } from '../store.ts';
import { type Client, signInAs, signUp, start } from './client.ts';

const api = 'api/v1/customer';
const assign = `${api}/cleanings/assign-address-task-list-jobs`;

const template = new Store(':memory:');
await addSamples(template);

test("a job's checklist keeps the pro's word beside the customer's, and only its own account changes it", async (t) => {
  const server = await start(t, { template });
  const owner = await signInAs(server, 'rental@example.com');
  const stranger = await signInAs(server, 'home@example.com');
  const { id: account } = await owner.get(`${api}/me`);
  const [property] = server.store.list(addresses, account);
  assert.ok(property);
  const team = server.store.list(pros, account).slice(0, 1);
  const { job, booking } = new Place(server, account, property).book('handyman.one_hour', 2, '07:00', team);
  const path = `${api}/cleanings/${job.id}`;
  const list = (await owner.get(`${api}/task-lists`)).at(-1);
  const [foreignList] = await stranger.get(`${api}/task-lists`);
  const apply = (id: number | null) => ({ job_ids: [job.id], address_task_list_id: id });

  assert.equal((await owner.send('PUT', assign, apply(foreignList.id))).status, 422);
  assert.equal((await stranger.send('PUT', assign, apply(foreignList.id))).status, 404);
  await owner.put(assign, apply(list.id));
  assert.equal((await owner.get(`${api}/booking-details/${booking.id}`)).booking.task_list.title, list.title);
  assert.deepEqual(await owner.get(`${path}/rooms`), []);

  const { id: task_id } = markToDo(server, account, {
    job_id: job.id,
    title: 'Restock supplies',
    values: ['4'],
  });
  await owner.put(assign, apply(list.id));
  completeJob(server, account, { job_id: job.id });
  assert.equal((await owner.send('PUT', assign, apply(null))).status, 422);

  const correction = { task_id, performance: 'not_performed', job_task_options: [{ id: 1, value: '6' }] };
  assert.equal((await stranger.send('PUT', `${path}/to-dos`, { to_dos: [correction] })).status, 404);
  await owner.put(`${path}/to-dos`, { to_dos: [correction] });
  const halfWrong = { to_dos: [{ task_id, performance: null }, { task_id: job.id }] };
  assert.equal((await owner.send('PUT', `${path}/to-dos`, halfWrong)).status, 404);

  const [{ todos }] = await owner.get(`${path}/rooms`);
  const { performance, customer_performance, options } = todos[1];
  assert.deepEqual(
    [performance, customer_performance, options[0].value, options[0].customer_value],
    ['performed', 'not_performed', '4', '6'],
  );

  const emptied = { ...correction, job_task_options: [{ id: 1, value: '' }] };
  const [room] = await owner.put(`${path}/to-dos`, { to_dos: [emptied] });
  assert.equal(room.todos[1].options[0].customer_value, '');
});

async function setUp(t: TestContext) {
  const server = await start(t, { template });
  const owner = await signInAs(server, 'rental@example.com');
  const { id: account } = await owner.get(`${api}/me`);
  const place = (name: string) => {
    const property = server.store.list(addresses, account).find(({ address_name }) => address_name === name);
    return new Place(server, account, property ?? assert.fail(name));
  };
  const lists: { id: number; title: string }[] = await owner.get(`${api}/task-lists`);
  const list = (title: string) => lists.find((list) => list.title === title)?.id ?? assert.fail(title);
  const setting = (key: string, value = true) => ({ settings: [{ key, value }] });
  const give = (title: string, key: string) =>
    owner.put(`${api}/task-lists/${list(title)}/settings`, setting(key));
  const titleOf = async ({ booking }: Work) =>
    (await owner.get(`${api}/booking-details/${booking.id}`)).booking.task_list?.title;
  const team = server.store.list(pros, account).slice(0, 1);
  return { server, owner, account, place, lists, list, setting, give, titleOf, team };
}

test('a job takes the list chosen for it, else its strongest default, wherever it is shown', async (t) => {
  const { owner, place, lists, list, give, titleOf, team } = await setUp(t);
  assert.equal(lists.length, 30);
  const service = 'handyman.one_hour';
  const work = place('Sunset Loft').book(service, 40, '07:00', team);
  const { id, address_id, date } = work.job;
  const expectList = async (title: string | undefined) => {
    const period = `calendar_start_date=${date}&calendar_end_date=${date}&scope=jobs`;
    const [{ jobs }] = await owner.get(`${api}/calendar-view?${period}`);
    assert.equal(jobs.find((job: { id: number }) => job.id === id).task_list?.title, title);
    assert.equal(await titleOf(work), title);
    const applied = await owner.get(`${api}/task-lists/${list(title ?? 'Pool Care')}/applied-jobs`);
    assert.equal(
      applied.some((job: { id: number }) => job.id === id),
      !!title,
    );
  };

  await expectList(undefined);
  for (const [title, key] of [
    ['Pool Care', 'account'],
    ['Bike Check', `address.${address_id}`],
    ['Trash Day', service],
    ['Linen Day', `address.${address_id}.${service}`],
    ['Beach Gear', `address.${address_id}.${service}`],
  ] as const) {
    await give(title, `default_list.${key}`);
    await expectList(title);
  }
  await owner.put(assign, { job_ids: [id], address_task_list_id: list('Carpet Care') });
  await expectList('Carpet Care');
  for (const title of ['Carpet Care', 'Beach Gear']) await owner.delete(`${api}/task-lists/${list(title)}`);
  await expectList('Trash Day');
  await owner.put(assign, { job_ids: [id], address_task_list_id: null });
  await expectList(undefined);
});

const newPlace = {
  address1: '1 Dock Road',
  city: 'Salem',
  zip: '97301',
  add_state: 'OR',
  country_code: 'US',
};
const listOfRooms = (client: Client, { id: address_id }: { id: number }) =>
  client.post(`${api}/signup/steps/home-size`, {
    address_id,
    address_instructions: { beds: 1, baths: 1, floors_amount: 1 },
  });
const defaultsOf = (list: { default_list_settings: { key: string; service_name: string | null }[] }) =>
  list.default_list_settings.map(({ key, service_name }) => `${key}: ${service_name}`);

test('cleanings use the first list of their account, and before there is one, that of the rooms of their home', async (t) => {
  const host = await signInAs(await start(t, { template }), 'new.host@example.com');
  const addresses = [newPlace, newPlace, newPlace];
  const [first, second, third] = await host.post(`${api}/addresses/create-many`, { addresses });
  const ofAll = (title: string) => host.post(`${api}/task-lists`, { title });

  const lists = [await listOfRooms(host, first), await listOfRooms(host, second)];
  lists.push(await ofAll('Turnover'), await ofAll('Pool'), await listOfRooms(host, third));
  assert.deepEqual(lists.map(defaultsOf), [
    [`default_list.address.${first.id}: Regular Cleaning`],
    [`default_list.address.${second.id}: Regular Cleaning`],
    ['default_list.account: Regular Cleaning'],
    [],
    [],
  ]);
});

test('a homeowner who moves keeps their list; after a host has given up a home, their next list serves the others', async (t) => {
  const server = await start(t, { template });
  const ofAccount = ['default_list.account: Regular Cleaning'];
  for (const [account_type, former, next] of [
    ['regular', ofAccount, []],
    ['rental', [], ofAccount],
  ] as const) {
    const person = await signUp(server, { account_type });
    const home = await person.post(`${api}/addresses`, newPlace);
    await listOfRooms(person, home);
    await person.delete(`${api}/addresses/${home.id}`);
    await person.post(`${api}/task-lists`, { title: 'Turnover' });
    assert.deepEqual((await person.get(`${api}/task-lists`)).map(defaultsOf), [next, former]);
  }
});

test('a list that became the default by itself is for cleanings alone, until somebody chooses it', async (t) => {
  const server = await start(t, { template });
  const host = await signInAs(server, 'new.host@example.com');
  const { id: account } = await host.get(`${api}/me`);
  const { id } = await host.post(`${api}/addresses`, newPlace);
  const place = new Place(server, account, server.store.get(addresses, account, id) ?? assert.fail());
  const plumbing = 'plumbing.drain_cleaning';
  const jobs = [place.request('regular_cleaning.one_hour', 3), place.request(plumbing, 4)];
  const expectLists = async (...titles: (string | undefined)[]) => {
    const details = jobs.map(({ booking }) => host.get(`${api}/booking-details/${booking.id}`));
    assert.deepEqual(
      (await Promise.all(details)).map(({ booking }) => booking.task_list?.title),
      titles,
    );
  };

  const columns = 'checklist_id,checklist,card_id,card,to_do_id,to_do,note,important,estimated_time';
  const body = new TextEncoder().encode(`${columns}\n,Turnover,,,,,,,\n,Garden,,,,,,,`);
  server.store.saveFile('/storage/lists.csv', { type: 'text/csv', metadata: {}, body });
  const upload = { scope: 'address_tasks', url: '/storage/lists.csv', file_format: 'csv' };
  await host.post(`${api}/import-data`, upload);
  await expectLists('Turnover', undefined);
  const [garden, turnover] = await host.get(`${api}/task-lists`);
  const set = (list: { id: number }, key: string, value = true) =>
    host.put(`${api}/task-lists/${list.id}/settings`, { settings: [{ key, value }] });
  await set(turnover, 'default_list.handyman.one_hour');
  await set(garden, 'default_list.account', false);
  await expectLists('Turnover', undefined);
  await set(turnover, 'default_list.account');
  await expectLists('Turnover', 'Turnover');
});

test("a pro's count becomes the stock, a list may demand its fields, and a begun job keeps its copy", async (t) => {
  const { server, owner, account, place, list, give, titleOf, team } = await setUp(t);
  const loft = place('Sunset Loft');
  const path = `${api}/task-lists/${list('Pool Care')}`;
  const [card] = await owner.get(`${path}/tasks`);
  const toDos = `${api}/addresses/0/task-lists/${list('Pool Care')}/tasks`;
  const names = ['Toilet Paper', 'Pool Salt'];
  for (const name of names) {
    await owner.post(toDos, { title: name, address_task_group_ids: [card.id], room_object: { name } });
  }
  await give('Pool Care', 'block_complete_on_missing_fields');
  await give('Pool Care', `default_list.address.${loft.property.id}`);
  const reported = loft.book('handyman.one_hour', 2, '07:00', team);
  const ofPlatform = server.store.list(pros, account).filter(({ first_name }) => first_name === 'Nina');
  const byTheClock = loft.book('handyman.one_hour', -1, '03:00', ofPlatform);
  const neverEnded = loft.book('handyman.one_hour', -1, '05:00', ofPlatform);
  reportProgress(server, account, { job_id: neverEnded.job.id, progress: 'on_the_way' });

  const job_id = reported.job.id;
  for (const title of names) {
    assert.throws(() => completeJob(server, account, { job_id }), /fill in all fields/);
    markToDo(server, account, { job_id, title, values: ['0'] });
    const filter = `filters[address_id]=${loft.property.id}&filters[name_search]=${title}`;
    const stock: { current_quantity: number }[] = await owner.get(`${api}/room-objects?${filter}`);
    assert.deepEqual(
      stock.map((item) => item.current_quantity),
      [0],
    );
  }
  completeJob(server, account, { job_id });

  await owner.put(`${toDos}/${card.tasks[0].id}`, { title: 'Changed' });
  await owner.delete(path);
  for (const work of [reported, byTheClock, neverEnded]) {
    const [{ todos }] = await owner.get(`${api}/cleanings/${work.job.id}/rooms`);
    assert.deepEqual(
      [await titleOf(work), todos.length, todos[0].title],
      ['Pool Care', 5, 'Skim the surface'],
    );
  }
});

test('the size of a home makes its rooms and their list once, which cannot be copied elsewhere', async (t) => {
  const { owner, place, lists, list } = await setUp(t);
  const address_id = place('Hillcrest House').property.id;
  const answer = (beds: number) =>
    owner.post(`${api}/signup/steps/home-size`, {
      address_id,
      address_instructions: { beds, baths: 1, floors_amount: 2 },
    });
  const { id } = await answer(5);
  const cards = await owner.get(`${api}/task-lists/${id}/tasks`);
  await answer(5);
  assert.deepEqual(await owner.get(`${api}/task-lists/${id}/tasks`), cards);
  assert.equal(cards.length, 8);
  const all = await owner.get(`${api}/task-lists`);
  assert.deepEqual([all.length, all[0].address_ids], [lists.length + 1, [address_id]]);

  const copy = (list: number) =>
    owner.send('POST', `${api}/addresses/${address_id}/task-lists/${list}/copy-task-list`, {
      target_address_id: address_id,
    });
  assert.match((await copy(id)).body.error.message, /has rooms associated/);
  const { body: copied } = await copy(list('Guest-Ready Inspection'));
  await owner.delete(`${api}/task-lists/${list('Guest-Ready Inspection')}`);
  const [, { tasks, notes, photos }] = await owner.get(`${api}/task-lists/${copied.id}/tasks`);
  assert.ok(photos[0].order < tasks[0].order && tasks[0].order < notes[0].order);
  assert.equal(tasks[0].photo_notes.length, 1);
});

test('a checklist made from the rooms of a property stays with its content after the property is deleted', async (t) => {
  const { owner, place, lists, titleOf, team } = await setUp(t);
  const [gone, other] = [place('Hillcrest House'), place('Sunset Loft')];
  const list = await owner.post(`${api}/signup/steps/home-size`, {
    address_id: gone.property.id,
    address_instructions: { beds: 1, baths: 1, floors_amount: 1 },
  });
  await owner.put(`${api}/task-lists/${list.id}/settings`, {
    settings: [{ key: 'default_list.account', value: true }],
  });
  const cards = () => owner.get(`${api}/task-lists/${list.id}/tasks`);
  const [kitchen] = await cards();
  const note = { type: 'room', object_id: kitchen.id, photo_url: '/storage/kitchen' };
  const [photo] = await owner.post(`${api}/photo-notes`, { photo_notes: [note] });
  const counting = { address_task_list_id: list.id, address_task_group_ids: [kitchen.id] };
  const item = await owner.post(`${api}/room-objects/create-many`, {
    address_id: [other.property.id],
    name: 'Descaler',
    category_id: 1,
    inventory_settings: { strategies: [{ type: 'task', address_task_lists: [counting] }] },
  });
  const before = await cards();

  await owner.delete(`${api}/addresses/${gone.property.id}`);
  assert.equal((await owner.get(`${api}/task-lists`)).length, lists.length + 1);
  const after = await cards();
  const contents = (all: { id: number; tasks: object[] }[]) => all.map(({ id, tasks }) => [id, tasks]);
  assert.deepEqual(contents(after), contents(before));
  assert.equal(after[0].type, 'group');
  await owner.put(`${api}/address-task-groups/${kitchen.id}`, { name: 'Galley' });
  await owner.put(`${api}/photo-notes/${photo.id}`, { caption: 'The sink' });
  assert.deepEqual(
    [(await cards())[0].name, (await cards())[0].photos[0].photo_note_caption],
    ['Galley', 'The sink'],
  );
  const { inventory_settings } = await owner.get(`${api}/room-objects/${item.id}`);
  assert.deepEqual(inventory_settings.strategies[0].address_task_lists, [counting]);
  assert.equal(await titleOf(other.book('handyman.one_hour', 2, '07:00', team)), list.title);
});

test('bad and foreign requests are refused and change nothing', async (t) => {
  const { server, owner, place, list, setting } = await setUp(t);
  const stranger = await signInAs(server, 'home@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const loft = place('Sunset Loft').property.id;
  const id = list('Guest-Ready Inspection');
  const path = `task-lists/${id}`;
  const read = async () => [await owner.get(`${api}/task-lists`), await owner.get(`${api}/${path}/tasks`)];
  await owner.put(`${api}/${path}/settings`, setting(`default_list.address.${loft}`));
  const before = await read();
  const [card, other] = before[1];
  const [elsewhere] = await owner.get(`${api}/task-lists/${list('Pool Care')}/tasks`);
  const toDos = `addresses/0/${path}/tasks`;
  const note = (object_id: number) => ({
    text_notes: [{ type: 'address_task_group', object_id, body: 'Hi' }],
  });
  const link = { link_origin_key: 'address_task_list', link_origin_id: id, address_id: loft };
  const otherItem = { items_in_order: [{ type: 'task', id: other.tasks[0].id }] };

  for (const [who, method, address, body, status] of [
    [owner, 'POST', 'task-lists', { title: ' ' }, 422],
    [owner, 'PUT', path, { before_after_photos_state: 'active' }, 422],
    [owner, 'PUT', `${path}/settings`, setting('default_list.no.service'), 422],
    [owner, 'PUT', `address-task-groups/${card.id}`, { name: ' ' }, 422],
    [owner, 'POST', toDos, { title: 'Dust', address_task_group_ids: [card.id, elsewhere.id] }, 422],
    [owner, 'PUT', `${toDos}/${card.tasks[0].id}`, { task_category_options: [{ id: null }] }, 422],
    [owner, 'DELETE', `${toDos}/${elsewhere.tasks[0].id}`, {}, 422],
    [
      owner,
      'PUT',
      `${path}/set-groups-display-order`,
      { address_task_group_ids_in_order: `${elsewhere.id}` },
      422,
    ],
    [owner, 'PUT', `address-task-groups/${card.id}/set-items-display-order`, otherItem, 422],
    [owner, 'POST', 'text-notes', note(id), 404],
    [owner, 'POST', 'photo-notes', { photo_notes: [{ type: 'task', object_id: id, photo_url: '/a' }] }, 404],
    [stranger, 'DELETE', path, {}, 404],
    [stranger, 'POST', 'text-notes', note(card.id), 404],
    [stranger, 'PUT', `text-notes/${card.notes[0].id}`, { body: 'Mine' }, 404],
    [stranger, 'PUT', `${toDos}/${card.tasks[0].id}`, { title: 'Mine' }, 404],
    [manager, 'PUT', `${path}/settings`, setting(`default_list.address.${loft}`, false), 422],
    [manager, 'POST', 'shared-links', link, 404],
  ] as const) {
    assert.equal((await who.send(method, `${api}/${address}`, body)).status, status, `${method} ${address}`);
  }
  assert.deepEqual(await read(), before);

  assert.deepEqual((await manager.get(`${api}/${path}`)).default_list_settings, []);
  await manager.put(`${api}/photo-notes/${other.photos[0].id}`, { caption: 'By the manager' });
  await manager.put(`${api}/text-notes/${card.notes[0].id}`, { body: 'By the manager' });

  await owner.post(`${api}/address-task-groups/${card.id}/remove-from-task-list`, {
    address_task_list_id: id,
  });
  assert.equal((await owner.send('POST', `${api}/text-notes`, note(card.id))).status, 404);
});

test('an item is counted at its property, and a job that has begun no longer follows its list', async (t) => {
  const { server, owner, account, place, list, give, team } = await setUp(t);
  const [card] = await owner.get(`${api}/task-lists/${list('Pool Care')}/tasks`);
  const counting = { address_task_list_id: list('Pool Care'), address_task_group_ids: [card.id] };
  const loft = place('Sunset Loft');
  await owner.post(`${api}/room-objects/create-many`, {
    address_id: loft.property.id,
    category_id: categoryNamed('Other').id,
    name: 'Chlorine',
    inventory_settings: { strategies: [{ type: 'task', address_task_lists: [counting] }] },
  });
  await give('Pool Care', 'default_list.account');
  const asked = [loft, place('Rainey Street Condo')].map(async (home) => {
    const { job } = home.book('handyman.one_hour', 2, '07:00', team);
    reportProgress(server, account, { job_id: job.id, progress: 'in_progress' });
    const applied = await owner.get(`${api}/task-lists/${list('Pool Care')}/applied-jobs`);
    assert.ok(!applied.some(({ id }: { id: number }) => id === job.id));
    return JSON.stringify(await owner.get(`${api}/cleanings/${job.id}/rooms`)).includes('Count Chlorine');
  });
  assert.deepEqual(await Promise.all(asked), [true, false]);
});

test('a count finds a renamed item, asks for it while it is low, and is corrected', async (t) => {
  const { server, owner, account, place, list, give, team } = await setUp(t);
  const loft = place('Sunset Loft');
  const [card] = await owner.get(`${api}/task-lists/${list('Pool Care')}/tasks`);
  const counting = { title: 'Count', address_task_group_ids: [card.id], room_object: { name: 'Coffee' } };
  await owner.post(`${api}/addresses/0/task-lists/${list('Pool Care')}/tasks`, counting);
  await give('Pool Care', `default_list.address.${loft.property.id}`);
  const named = (name: string) =>
    owner.get(`${api}/room-objects?filters[address_id]=${loft.property.id}&filters[name_search]=${name}`);
  const [coffee] = await named('Coffee');
  await owner.put(`${api}/room-objects/${coffee.id}`, { name: 'Ground Coffee', min_quantity: 2 });
  const isRestocking = ({ title }: { title: string }) => title === 'Restock Ground Coffee';
  const asked = async () => (await owner.get(`${api}/issue-reports`)).filter(isRestocking);
  const count = (value: string, day: number) => {
    const { job } = loft.book('handyman.one_hour', day, '07:00', team);
    const { id } = markToDo(server, account, { job_id: job.id, title: 'Count', values: [value] });
    return { path: `${api}/cleanings/${job.id}/to-dos`, task_id: id };
  };

  count('0', 2);
  assert.partialDeepStrictEqual(await named('Coffee'), [{ id: coffee.id, current_quantity: 0 }]);
  const [task] = await asked();
  await owner.put(`${api}/issue-reports/${task.id}`, { params: { status: 'done' } });
  count('0', 3);
  count('0', 4);
  assert.equal((await asked()).length, 2);

  const correct = async ({ path, task_id }: ReturnType<typeof count>, value: string) => {
    await owner.put(path, { to_dos: [{ task_id, performance: null, job_task_options: [{ id: 1, value }] }] });
    return (await named('Coffee'))[0].current_quantity;
  };
  const counted = count('14', 5);
  assert.equal(await correct(counted, '4'), 4);
  count('9', 6);
  assert.equal(await correct(counted, '5'), 9, 'It has been counted anew since.');
  assert.equal(await correct(count('', 7), '3'), 3, 'The pro had left it empty.');
  assert.equal(await correct(count('', -7), '8'), 3, 'It has been counted since that job.');
});
