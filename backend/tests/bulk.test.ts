/*
 * Exercises the CSV export and import endpoints from end to end, against a server started with
 * sample data. Each test calls `host`, which signs in a customer and returns helpers bound to that
 * session and its store. A typical test exports rows, edits them, puts the sheet into the store as
 * an uploaded file, posts its URL for import, and then compares either a new export or the raw
 * records with an earlier snapshot. Snapshots must therefore be taken before the import they are
 * meant to judge.
 */
import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { test, type TestContext } from 'node:test';
import papa from 'papaparse';
import { checklists, sections, toDos } from '../records/checklist.ts';
import { itemChanges, items } from '../records/item.ts';
import { jobs } from '../records/job.ts';
import { reservations } from '../records/reservation.ts';
import { rooms } from '../records/room.ts';
import { sourceType } from '../records/source-type.ts';
import { signIns } from '../samples/samples.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';
type Rows = Record<string, string>[];
/**
 * Widens an import to reservations of all sources and to the inventory of all properties. Tests
 * pass it with any scope, so an import also has to accept options that concern another one.
 */
const all = { replace_reservation_from_all_sources: true, room_objects: { update_all_addresses: true } };

async function host(t: TestContext) {
  const server = await start(t, { samples: true });
  const { store } = server;
  const client = await signInAs(server, 'rental@example.com');
  const account = Number((await client.get(`${api}/me`)).customer_account.id);
  // The endpoint returns the CSV as an array, so the pieces are joined with newlines to get back
  // one text that can be parsed or imported again.
  const file = async (scope: string): Promise<string> =>
    (await client.get(`${api}/export-data?scope=${scope}&file_format=csv`)).csv_data.join('\n');
  // Writes the file straight into the store instead of going through an upload request. Strings
  // are sent exactly as given, which lets a test import raw export text, while row objects are
  // first turned into CSV. The random name keeps several imports within one test apart.
  const send = (scope: string, content: string | Rows, options: object = {}) => {
    const path = `/storage/local/${randomUUID()}.csv`;
    const body = new TextEncoder().encode(typeof content === 'string' ? content : papa.unparse(content));
    store.saveFile(path, { type: 'text/csv', metadata: {}, body });
    const url = server.address + path;
    return client.send('POST', `${api}/import-data`, { scope, url, file_format: 'csv', options });
  };
  return {
    server,
    store,
    client,
    account,
    file,
    send,
    rows: async (scope: string) => papa.parse<Rows[0]>(await file(scope), { header: true }).data,
    // For imports that must succeed: the whole response body has to be an empty object, so any
    // reported error fails the test here.
    take: async (...given: Parameters<typeof send>) => assert.deepEqual((await send(...given)).body, {}),
    // Takes raw records rather than exported rows, so side effects show up too. An import that
    // leaves the items alone but adds an item change or a job still breaks equality.
    records: () =>
      [checklists, sections, rooms, toDos, items, itemChanges, reservations, jobs].map(({ name }) =>
        store.list({ name }, account),
      ),
  };
}

test('an export that comes back unchanged changes nothing, and holds no formula', async (t) => {
  const { store, account, file, take, records } = await host(t);
  // Cells that are hard to carry through CSV: leading formula signs, quotes, separators, line
  // breaks and accents. `'=2` already starts with an apostrophe, so a guard added on export must
  // be told apart from one that belongs to the text.
  const texts = ['=1+1', "'=2", ' a, "b"\r\nçé\n', '- dust', '@home', "x;=3;'=4", 'x;"=5\n=6\n- 7'];
  const consumables = store.list(items, account).filter(({ consumable }) => consumable);
  // Each text goes into one consumable and one to-do, so the samples need at least seven of both;
  // with fewer, reading `.id` throws.
  for (const [place, note] of texts.entries()) {
    store.update(items, account, consumables[place]!.id, { restocking_notes: note });
    store.update(toDos, account, store.list(toDos, account)[place]!.id, { note });
  }
  const before = records();
  for (const scope of ['address_tasks', 'room_objects', 'guest_reservations']) {
    const exported = await file(scope);
    // No `=`, `@` or `-` may follow a comma or semicolon, even with quotes between them. At the
    // start of a line only `=` and `@` are barred, because a note may hold a line such as `- 7`.
    assert.doesNotMatch(exported, /[,;]"*[=@-]|\n"*[=@]/);
    await take(scope, exported, all);
    assert.deepEqual(records(), before, scope);
  }
});

test('one bad row changes nothing', async (t) => {
  const { rows, send, records } = await host(t);
  const before = records();
  for (const [scope, bad] of [
    ['room_objects', { current_quantity: '-1' }],
    ['room_objects', { category: 'Moon Dust' }],
    ['room_objects', { property_id: '999999' }],
    ['guest_reservations', { check_out_date: '2001-01-01' }],
    ['guest_reservations', { total_guests: 'many' }],
    ['address_tasks', { checklist: '' }],
    ['address_tasks', { card: 'Porch', to_do: 'Sweep', important: 'perhaps' }],
  ] as const) {
    // Leaving out the first row makes the sheet differ from the stored data even without the bad
    // cell. Rows applied before the error is found would then show in the final comparison.
    const sheet = (await rows(scope)).slice(1);
    Object.assign(sheet.at(-1)!, bad);
    const { status, body } = await send(scope, sheet, all);
    assert.equal(status, 422, JSON.stringify(bad));
    // The header counts as row 1. With three data rows the bad last one is reported as `Row 4`.
    assert.match(body.error.message, new RegExp(`^Row ${sheet.length + 1}: `));
  }
  assert.equal((await send('room_objects', await rows('guest_reservations'), all)).status, 422);
  assert.equal((await send('room_objects', '', all)).status, 422);
  assert.deepEqual(records(), before);
});

test('an imported sheet replaces the inventory of its own properties, or of all', async (t) => {
  const { rows, take } = await host(t);
  const before = await rows('room_objects');
  const first = before.find(({ type }) => type === 'consumable')!;
  const elsewhere = before.filter(({ property_id }) => property_id !== first['property_id']);
  // Both rows carry the same id. The first keeps it and the second has to become a new item.
  const sheet = [
    { ...first, current_quantity: '77' },
    { ...first, name: "'=Copy" },
  ];
  await take('room_objects', sheet);
  const after = await rows('room_objects');
  assert.ok(elsewhere.length);
  // The two sheet rows take the place of everything in their own property, while rows of other
  // properties stay.
  assert.equal(after.length, elsewhere.length + 2);
  await take('room_objects', sheet, all);
  // Now the other properties are emptied as well. The copy must keep the id it got from the first
  // import, so importing the sheet again may not create it anew.
  assert.deepEqual(await rows('room_objects'), [sheet[0], { ...sheet[1], id: after.at(-1)!['id'] }]);
});

test('an imported sheet replaces the reservations of one format, or of all sources', async (t) => {
  const { rows, take, send } = await host(t);
  const scope = 'guest_reservations';
  const format = { guest_reservation_source_type_id: sourceType('Airbnb', 'csv').id };
  const stay = (year: number) => ({ check_in_date: `${year}-05-01`, check_out_date: `${year}-05-04` });
  const [model] = await rows(scope);
  await take(scope, [{ ...model, id: '', ...stay(2090) }], format);
  const before = await rows(scope);
  assert.ok(before.length > 1);
  const sheet = [{ ...model, id: '', ...stay(2091), total_pets: '2' }];
  await take(scope, sheet, format);
  const after = await rows(scope);
  // The 2091 stay replaces the 2090 one of the same format, and all other reservations stay as
  // they were. Both this line and the next rely on the imported stay being exported last.
  assert.deepEqual(after.slice(0, -1), before.slice(0, -1));
  assert.partialDeepStrictEqual(after.at(-1), { ...stay(2091), total_pets: '2', source: 'Airbnb' });

  // `after[0]` is not the imported stay, and its row still carries its own id. Changing it through
  // an import limited to one format is refused.
  assert.equal((await send(scope, [{ ...after[0], total_pets: '9' }], format)).status, 422);
  // Next, the model's id is combined with a different property, which is refused too.
  const { property_id } = after.find((row) => row['property_id'] !== model!['property_id'])!;
  assert.equal(
    (await send(scope, [{ ...model, property_id: property_id!, ...stay(2092) }], format)).status,
    422,
  );
  assert.equal((await send(scope, sheet, { guest_reservation_source_type_id: '' })).status, 422);
  await take(scope, sheet, { ...all, guest_reservation_source_type_id: '' });
  // With all sources replaced, only the sheet's stay is left. The full row is compared, so its id
  // must also survive the second import.
  assert.deepEqual(await rows(scope), after.slice(-1));
});

test('reservations keep the fields whose columns the sheet lacks, but no sheet goes without dates', async (t) => {
  const { rows, send, take, records } = await host(t);
  const sheet = await rows('guest_reservations');
  const before = records();
  const without = (column: string) =>
    papa.unparse(sheet, { columns: Object.keys(sheet[0]!).filter((name) => name !== column) });
  // A missing column means "leave as it is": the guest counts stay, and no record changes at all.
  await take('guest_reservations', without('total_guests'), all);
  assert.deepEqual(records(), before);
  const refused = await send('guest_reservations', without('check_out_date'), all);
  assert.equal(refused.body.error.message, 'The file has no column "check_out_date".');
});

test('checklists get the content and the order of the sheet', async (t) => {
  const { rows, take } = await host(t);
  const before = await rows('address_tasks');
  // Grouping uses both ids, so rows count as one card only if they share the checklist as well.
  // The test needs a card with at least three to-dos.
  const cards = Map.groupBy(before, (row) => `${row['checklist_id']} ${row['card_id']}`);
  const [first, second, third] = [...cards.values()].find((card) => card.length > 2)!;
  const added = { ...first, to_do_id: '', to_do: 'Water the fern', important: 'yes' };
  // Covers renaming, adding and reordering within one card, then a new checklist that takes over
  // `third` from its old place.
  const sheet: Rows = [
    { ...second, to_do: 'Renamed' },
    added,
    first!,
    { ...added, checklist_id: '', checklist: 'Garden', card_id: '', card: 'Porch' },
    { ...third, checklist_id: '', checklist: 'Garden', card_id: '', card: 'Porch' },
  ];
  await take('address_tasks', sheet);
  const after = await rows('address_tasks');
  const shown = (list: Rows) =>
    list.map((row) => [row['checklist'], row['card'], row['to_do'], row['important']]);
  // Compares only the visible columns, since new rows receive ids that the sheet could not know.
  // The renamed and the moved to-do are checked for their ids afterwards.
  assert.deepEqual(shown(after), shown(sheet));
  assert.deepEqual(after[0], sheet[0]);
  assert.equal(after.at(-1)!['to_do_id'], third!['to_do_id']);
  await take('address_tasks', sheet);
  // Importing the same sheet twice must give the same ids, so the second run has to find the
  // records made by the first.
  assert.deepEqual(await rows('address_tasks'), after);
});

test('an earlier export brings the rooms back onto their lists', async (t) => {
  const { store, account, rows, take } = await host(t);
  const before = await rows('address_tasks');
  // Keeps the rows whose card is a room, and reduces them to checklist name, card id and to-do id.
  const ofRooms = (sheet: Rows) =>
    sheet
      .filter((row) => store.get(rooms, account, Number(row['card_id'])))
      .map((row) => [row['checklist'], row['card_id'], row['to_do_id']]);
  // Without room rows in the samples, the last comparison would pass on two empty lists.
  assert.ok(ofRooms(before).length);
  // Importing a single row first takes the rest off the lists, so the second import has something
  // to restore.
  await take('address_tasks', before.slice(0, 1));
  await take('address_tasks', before);
  assert.deepEqual(ofRooms(await rows('address_tasks')), ofRooms(before));
});

test('group managers can neither export nor import, and no outside address is read', async (t) => {
  const { server, client } = await host(t);
  const member = await signInAs(server, signIns.find(({ email }) => email.includes('manager'))!.email);
  // The URL is on the same server but outside `/storage/local/`, where `send` puts its files.
  const body = { scope: 'room_objects', url: `${server.address}/local/mails`, file_format: 'csv' };
  assert.equal(
    (await member.send('GET', `${api}/export-data?scope=room_objects&file_format=csv`)).status,
    403,
  );
  assert.equal((await member.send('POST', `${api}/import-data`, body)).status, 403);
  // This customer may import, so the refusal comes from the URL and not from the role.
  const refused = await client.send('POST', `${api}/import-data`, body);
  assert.equal(refused.body.error.message, 'This file has not been uploaded.');
});
