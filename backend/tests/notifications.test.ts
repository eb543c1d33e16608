import assert from 'node:assert/strict';
import { test } from 'node:test';
import { textArrives } from '../outside/phones.ts';
import { sendBill, sendProposal } from '../outside/pros.ts';
import { accounts } from '../records/account.ts';
import { platform } from '../store.ts';
import { signInAs, start } from './client.ts';

const settingsPath = 'api/v1/customer/notification-settings';

test('settings are kept for each type and account, and a bad one changes nothing', async (t) => {
  const server = await start(t, { samples: true });
  const home = await signInAs(server, 'home@example.com');
  const other = await signInAs(server, 'cabin@example.com');
  const before = await home.get(settingsPath);
  const put = (channel: string, ranges: string[], { week_day = 0, type = 1 } = {}) =>
    home.send('PUT', settingsPath, {
      notification_type_id: type,
      settings: { channels: [channel], allowed_time_ranges: [{ week_day, channel, ranges }] },
    });

  await put('email', []);
  await put('text_message', ['09:00-17:30']);
  const refused = [
    put('pigeon', []),
    put('text_message', [], { type: 9 }),
    put('text_message', [], { type: 99 }),
    put('text_message', [], { week_day: 7 }),
    ...['09:00-', '9:00-17:00', '09:00-24:00', '17:00-09:00', '09:00-09:00'].map((span) =>
      put('text_message', [span]),
    ),
  ];
  for (const { status } of await Promise.all(refused)) assert.equal(status, 422);

  const [changed, ...rest] = await home.get(settingsPath);
  assert.deepEqual(
    [changed.title, changed.active_channels, changed.allowed_time_ranges],
    [
      'Message Received',
      ['text_message'],
      [{ week_day: 0, channel: 'text_message', ranges: ['09:00-17:30'] }],
    ],
  );
  assert.deepEqual(rest, before.slice(1));
  assert.deepEqual(await other.get(settingsPath), before);
});

test('a bill is the newest notification, unread and with its target', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const { id: account } = await owner.get('api/v1/customer/me');
  const [{ homekeeper_data, address_id }] = await owner.get(
    'api/v1/customer/invoices?includes=homekeeper_data',
  );
  const bill = sendBill(server, account, { homekeeper_id: homekeeper_data.id, address_id, amount: 9050 });

  const [newest, ...older] = await owner.get('api/v1/customer/notifications');
  assert.deepEqual(
    [newest.title, newest.is_read, newest.page_data],
    [
      `${homekeeper_data.name} sent you a bill for $90.50.`,
      false,
      { name: 'invoice_page', data: { invoice_id: bill.id } },
    ],
  );
  assert.ok(older.length > 100, `The samples hold ${older.length} notifications, which is one page only.`);
  assert.equal(older.at(-1).is_read, true);
  assert.deepEqual(
    await owner.get('api/v1/customer/notifications?filters[is_read]=false'),
    [newest, ...older].filter((notification) => !notification.is_read),
  );
});

test('notifications that are off send no mails, except to the address for bills', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const { id: account } = await owner.get('api/v1/customer/me');
  const [{ homekeeper_data, address_id }] = await owner.get(
    'api/v1/customer/invoices?includes=homekeeper_data',
  );
  const homekeeper_id = homekeeper_data.id;
  const service = { service_type_key: 'regular_cleaning.four_hours', service_name: 'season cleaning' };
  const mailsOfBoth = async (to = 'rental@example.com') => {
    const count = async () => (await owner.get(`local/mails?to=${to}`)).length;
    const before = await count();
    sendBill(server, account, { homekeeper_id, address_id, amount: 9050 });
    sendProposal(server, account, {
      ...service,
      homekeeper_id,
      address_ids: [address_id],
      description: '',
      price: 1,
    });
    return (await count()) - before;
  };

  assert.equal(await mailsOfBoth(), 2);
  const off = { channels: ['push_notification'], allowed_time_ranges: [] };
  for (const notification_type_id of [6, 7])
    await owner.put(settingsPath, { notification_type_id, settings: off });
  assert.equal(await mailsOfBoth(), 0);
  server.store.update(accounts, platform, account, { alt_email: 'books@example.com' });
  assert.equal(await mailsOfBoth('books@example.com'), 1);
});

test('a group manager is told of a message while they see its conversation', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const { id: account } = await owner.get('api/v1/customer/me');
  const path = 'api/v1/customer/notifications';
  const { chat_room_key } = textArrives(server, account, {
    number_type: 'guest',
    phone_number: '+12125550100',
    text: 'The code is 4711.',
  });
  const [{ id }] = await owner.get(path);
  const assign = (address: { id: number }) =>
    owner.post('api/v1/customer/shared-inbox/assign-chat', {
      chat_room_key,
      assign_to: { id: address.id, type: 'address' },
    });
  const reach = async () => [
    (await manager.get(path)).some((notification: { id: number }) => notification.id === id),
    (await manager.send('POST', `${path}/${id}/mark-as-read`, {})).status,
  ];
  const own: { id: number }[] = await manager.get('api/v1/customer/addresses');
  const all: { id: number }[] = await owner.get('api/v1/customer/addresses');

  assert.deepEqual(await reach(), [false, 404]);
  await assign(own[0]!);
  assert.deepEqual(await reach(), [true, 200]);
  await assign(all.find((address) => !own.some((property) => property.id === address.id))!);
  assert.deepEqual(await reach(), [false, 404]);
});
