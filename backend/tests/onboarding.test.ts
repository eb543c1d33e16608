import assert from 'node:assert/strict';
import { test } from 'node:test';
import { categoryNamed } from '../inventory/catalogue.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';
const POOL = 12;
const home = { address1: '1 Dock Road', city: 'Salem', zip: '97301', add_state: 'OR', country_code: 'US' };

interface Goal {
  state: string;
  user_goal_steps: { id: number; state: string }[];
}

const idsOf = (records: { id: number }[]) => records.map(({ id }) => id);

test('a new host sets up everything, and each part shows in its own area', async (t) => {
  const server = await start(t, { samples: true });
  const host = await signInAs(server, 'new.host@example.com');
  const goals = (): Promise<Goal[]> => host.get(`${api}/user-goals`);
  const states = async () => new Set((await goals()).map(({ state }) => state));
  assert.deepEqual(await states(), new Set(['open']));
  assert.deepEqual(await host.get(`${api}/addresses`), []);

  const address_ids = idsOf(
    await host.post(`${api}/addresses/create-many`, {
      addresses: [home, { ...home, address_name: 'Cabin' }],
    }),
  );

  const add_to_address_homekeeper_list = { address_ids, service_type_ids: [POOL] };
  const homekeepers = [
    { name: 'Ann Lee', email: '', phone: '+15035550100', add_to_address_homekeeper_list },
    { name: 'Bo Diaz', email: 'bo@example.com', add_to_address_homekeeper_list },
    { name: 'Cy Roth', phone: '+15035550101', add_to_address_homekeeper_list },
  ];
  const [ann] = await host.post(`${api}/homekeepers/create-many`, { homekeepers });
  const settings = [{ address_ids, enabled: false, service_type_id: POOL }];
  await host.post(`${api}/address-homekeeper-priorities/set-dynamic-sa`, { settings });
  for (const property of address_ids) {
    const list = await host.get(`${api}/addresses/${property}/homekeeper-list?service_type_id=${POOL}`);
    const names = list.favorited.map(({ object }: { object: { name: string } }) => object.name);
    assert.deepEqual([names, list.blocked.length], [['Ann Lee', 'Bo Diaz', 'Cy Roth'], 1]);
  }

  const room_objects = ['Coffee', 'Dishwasher'].map((name) => ({ category_id: categoryNamed(name).id }));
  await host.post(`${api}/room-objects/create-many`, { address_ids, room_objects });
  for (const consumable of [true, false]) {
    const items = await host.get(`${api}/room-objects?filters[consumable]=${consumable}`);
    assert.equal(items.length, address_ids.length);
  }

  for (const type of ['homekeeper', 'guest']) {
    await host.post(`${api}/shared-inbox/create-proxy-number`, { number_type: type, type });
  }
  const history = await host.get(`${api}/billing/history`);
  assert.deepEqual(
    history.map(({ amount }: { amount: number }) => amount),
    [3000, 3000],
  );

  const message = { text: 'This is my new number', files: [] };
  await host.post(`${api}/shared-inbox/send-message`, { message, to_homekeeper_id: ann.id });
  const [room] = await host.get(`${api}/shared-inbox/latest-messages`);
  assert.equal(room.chat_rooms[0].last_chat_room_message.content.text, message.text);

  const data = { subject: 'Please add my pros list', body: '', attachments: ['lists/pros.csv'], emails: [] };
  await host.post(`${api}/concierge-items`, { type: 'support.concierge_task', data });
  const [task] = await host.get(`${api}/concierge-items`);
  assert.deepEqual([task.header_text, task.attachments.length], [data.subject, 1]);
  await host.post(`${api}/concierge-rules`, { description: 'Photos of every job.' });
  assert.equal((await host.get(`${api}/concierge-rules`)).length, 1);

  for (const { id } of (await goals()).flatMap((goal) => goal.user_goal_steps)) {
    await host.post(`${api}/user-goal-steps/${id}/mark-as-done`);
  }
  assert.deepEqual(await states(), new Set(['done']));
});

test("a list that names somebody else's property writes nothing", async (t) => {
  const server = await start(t, { samples: true });
  const [owner, manager, stranger] = await Promise.all(
    ['rental@example.com', 'rental.manager@example.com', 'new.host@example.com'].map((email) =>
      signInAs(server, email),
    ),
  );
  assert.ok(owner && manager && stranger);
  const managed = idsOf(await manager.get(`${api}/addresses`));
  const others = idsOf(await owner.get(`${api}/addresses`)).filter((id) => !managed.includes(id));
  const { id: strangers } = await stranger.post(`${api}/addresses`, home);

  const state = () =>
    Promise.all(
      [owner, stranger].flatMap((client) =>
        ['addresses', 'homekeepers', 'address-homekeeper-priorities', 'room-objects'].map((name) =>
          client.get(`${api}/${name}`),
        ),
      ),
    );
  const before = await state();
  for (const [client, address_ids] of [
    [manager, [managed[0], others[0]]],
    [stranger, [strangers, managed[0]]],
  ] as const) {
    const lists = { address_ids, service_type_ids: [POOL] };
    const pro = { name: 'Di', phone: '+15035550102', add_to_address_homekeeper_list: lists };
    const attempts = [
      ['POST', 'homekeepers/create-many', { homekeepers: [pro] }],
      [
        'POST',
        'address-homekeeper-priorities/set-dynamic-sa',
        { settings: [{ address_ids, enabled: false, service_type_id: POOL }] },
      ],
      [
        'POST',
        'room-objects/create-many',
        { address_ids, room_objects: [{ category_id: categoryNamed('Coffee').id }] },
      ],
      [
        'PUT',
        'addresses/update-many',
        { addresses: address_ids.map((address_id) => ({ address_id, home_access: 'Ring' })) },
      ],
    ] as const;
    for (const [method, path, body] of attempts) {
      assert.equal((await client.send(method, `${api}/${path}`, body)).status, 404, path);
    }
  }
  assert.deepEqual(await state(), before);
});
