import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { addresses } from '../records/address.ts';
import { autoSchedules } from '../records/auto-schedule.ts';
import { bookings } from '../records/booking.ts';
import { chatRooms } from '../records/chat-room.ts';
import { checklists } from '../records/checklist.ts';
import { invoices } from '../records/invoice.ts';
import { issueReports } from '../records/issue-report.ts';
import { items } from '../records/item.ts';
import { jobMedias } from '../records/job-media.ts';
import { jobs } from '../records/job.ts';
import { maintenancePlans } from '../records/maintenance-plan.ts';
import { notifications } from '../records/notification.ts';
import { photoNotes } from '../records/photo-note.ts';
import { plans } from '../records/plan.ts';
import { proPriorities } from '../records/pro-priority.ts';
import { reservations } from '../records/reservation.ts';
import { addRoom } from '../records/room.ts';
import { sources } from '../records/source.ts';
import { webhooks } from '../records/webhook.ts';
import type { Kind } from '../store.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';

/** The manager of Austin, and the properties that are not hers. */
async function setUp(t: TestContext) {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const { id: account } = await owner.get(`${api}/me`);
  const foreign = server.store.list(addresses, account).filter(({ city }) => city !== 'Austin');
  return { store: server.store, account, owner, manager, foreign };
}

test('no list shows a group manager a property outside their groups', async (t) => {
  const { owner, manager, foreign } = await setUp(t);
  const traces = foreign.flatMap(({ id, address1, address_name }) => [
    `address_id":${id}\\b`,
    `address_ids":\\[[\\d,]*\\b${id}\\b`,
    address1,
    `${address_name}`,
  ]);
  const trace = new RegExp(traces.join('|'));

  for (const path of [
    'addresses',
    'account-teams?includes=addresses',
    'customer-members?includes=team_addresses_permissions',
    'address-homekeeper-priorities',
    'bookings',
    'cleanings/history',
    'invoices?includes=items',
    'proposals',
    'issue-reports',
    'maintenance-plans',
    'maintenance-suggestions',
    'room-objects',
    'task-lists',
    'notifications',
    'concierge-items',
    'team-address-services',
    'guest-reservations',
    'guest-reservation-sources?includes=addresses',
    'automatic-booking-settings',
    'homekeepers?includes=address_homekeeper_priorities',
    'shared-inbox/latest-messages',
  ]) {
    assert.match(JSON.stringify(await owner.get(`${api}/${path}`)), trace, path);
    assert.doesNotMatch(JSON.stringify(await manager.get(`${api}/${path}`)), trace, path);
  }
});

test('a group manager neither reads nor writes a record of a property outside their groups', async (t) => {
  const { store, account, owner, manager, foreign } = await setUp(t);
  const isForeign = (record: object) =>
    'address_id' in record && foreign.some(({ id }) => id === record.address_id);
  const sample = <T extends object>(kind: Kind<T>, fits: (record: T) => boolean = isForeign) =>
    store.list(kind, account).find(fits) ?? assert.fail(`The samples have no ${kind.name} outside Austin.`);
  const one = <T extends object>(kind: Kind<T>) => sample(kind).id;
  const property = foreign[0]?.id;
  const job = one(jobs);
  const bill = one(invoices);
  const task = one(issueReports);
  const chat = sample(chatRooms);
  const list = sample(checklists, () => true).id;
  const webhook = sample(webhooks, ({ account_team_id }) => !account_team_id).id;
  const room = addRoom(store, account, {
    address_id: property ?? 0,
    name: 'Den',
    category: 'office',
    floor: 1,
    order: 1,
    internal_priority: 1,
  }).id;
  const stay = { address_id: property, check_in_date: '2099-01-01', check_out_date: '2099-01-05' };

  // The owner, who asks last, shows that each record is there.
  const requests: [string, string, object?][] = [
    ['GET', `addresses/${property}`],
    ['GET', `addresses/${property}/homekeeper-list`],
    ['GET', `addresses/${property}/cards/list`],
    ['GET', `booking-details/${one(bookings)}`],
    ['GET', `cleanings/${job}/rooms`],
    ['GET', `cleanings/${job}/billing/info`],
    ['GET', `guest-reservations/${one(reservations)}/details`],
    ['GET', `guest-reservation-sources/${one(sources)}`],
    ['GET', `webhook-attempts?customer_webhook_id=${webhook}`],
    ['GET', `invoices/${bill}`],
    ['GET', `invoice-notes?invoice_id=${bill}`],
    ['GET', `communication/${chat.id}/messages`],
    ['GET', `shared-inbox/messages?filters[chat_room_key]=${chat.key}`],
    ['GET', `issue-reports/${task}`],
    ['GET', `room-objects/${one(items)}`],
    ['PUT', `addresses/${property}`, { address_name: 'Mine' }],
    ['PUT', `address-homekeeper-priorities/${one(proPriorities)}`, { ignore_homekeeper_availability: true }],
    ['PUT', 'cleanings/assign-address-task-list-jobs', { job_ids: [job], address_task_list_id: null }],
    ['PUT', `photo-notes/${one(photoNotes)}`, { caption: 'Mine' }],
    ['POST', 'booking-notes', { booking_id: one(bookings), type: 'text', text: 'Mine' }],
    ['POST', `notifications/${one(notifications)}/mark-as-read`],
    ['POST', 'guest-reservations', stay],
    ['PUT', `guest-reservations/${one(reservations)}`, {}],
    ['PUT', `automatic-booking-settings/${one(autoSchedules)}`, { automatic_booking_enabled: false }],
    ['PUT', `webhooks/${webhook}/update`, { webhook_url: 'https://example.com/mine' }],
    ['PUT', `addresses/${property}/assign-default-address-task-list`, { address_task_list_id: list }],
    ['PUT', `addresses/${property}/rooms/${room}`, { address_room: { name: 'Mine' } }],
    ['PUT', `room-objects/${one(items)}`, {}],
    ['POST', 'text-notes', { text_notes: [{ type: 'room_object', object_id: one(items), body: 'Mine' }] }],
    ['PUT', `issue-reports/${task}`, { params: { title: 'Mine' } }],
    ['POST', 'issue-report-activities', { issue_report_id: task, activity_type: 'comment', comment: 'Mine' }],
    ['POST', 'invoice-notes', { invoice_id: bill, type: 'text', text: 'Mine' }],
    ['POST', `invoices/${bill}/pay`, {}],
    ['POST', 'shared-inbox/send-message', { to_chat_room_key: chat.key, message: { text: 'Mine' } }],
    ['POST', `plans/${one(plans)}/cancel`, {}],
    ['DELETE', `job-medias/${one(jobMedias)}`],
    ['DELETE', `guest-reservations/${one(reservations)}`],
    ['DELETE', `maintenance-plans/${one(maintenancePlans)}`],
    ['PUT', `guest-reservation-sources/${one(sources)}/deactivate`],
  ];
  for (const [method, path, body] of requests) {
    assert.equal((await manager.send(method, `${api}/${path}`, body)).status, 404, `${method} ${path}`);
    assert.notEqual((await owner.send(method, `${api}/${path}`, body)).status, 404, `${method} ${path}`);
  }
});

test('a group manager sees the pros of their properties, and may add other pros of the account there', async (t) => {
  const { owner, manager, foreign } = await setUp(t);
  const { id, email, main_team_id } = await owner.post(`${api}/homekeepers`, {
    name: 'Nell Harper',
    email: 'nell@example.com',
    add_to_address_homekeeper_list: { address_id: foreign[0]?.id, service_type_ids: [1] },
  });
  const listed = async (query = '') =>
    (await manager.get(`${api}/homekeepers${query}`)).find((pro: { id: number }) => pro.id === id);
  const [own] = await manager.get(`${api}/addresses`);

  assert.equal(await listed(), undefined);
  assert.equal((await listed(`?exclude_homeekepers_on_address_id=${own.id}`)).email, null);
  for (const [method, path, body] of [
    ['GET', `homekeepers/${id}/addresses/${own.id}/details-page`],
    ['GET', `team-settings?team_id=${main_team_id}`],
    ['PUT', `homekeepers/${id}`, { profile: { name: 'Mine', email: 'mine@example.com' } }],
  ] as const) {
    assert.equal((await manager.send(method, `${api}/${path}`, body)).status, 404, path);
  }

  await manager.post(`${api}/addresses/${own.id}/homekeeper-list/add-homekeepers`, {
    homekeeper_ids: [id],
    service_type_id: 1,
  });
  assert.equal((await listed()).email, email);
});

test("a group manager can't change settings that apply to all properties", async (t) => {
  const { owner, manager } = await setUp(t);
  const [{ main_team_id: team_id }] = await manager.get(`${api}/homekeepers`);

  for (const [path, body] of [
    ['team-settings', { team_id, key: 'payment.autopay', value: true }],
    [
      'notification-settings',
      { notification_type_id: 1, settings: { channels: [], allowed_time_ranges: [] } },
    ],
  ] as const) {
    assert.equal((await manager.send('PUT', `${api}/${path}`, body)).status, 403, path);
    await owner.put(`${api}/${path}`, body);
  }
});

test("a group manager can't block pros, because a block applies to all properties", async (t) => {
  const { account, manager } = await setUp(t);
  const [{ id }] = await manager.get(`${api}/homekeepers`);
  const noShow = { job_id: 1, add_credit: false, amount: 0 };
  const performances = [{ performance: 'no_show', homekeeper_id: id }];

  for (const [method, path, body] of [
    ['POST', `${api}/blacklisted-homekeepers`, { homekeeper_ids: [id] }],
    [
      'PUT',
      `${api}/cleanings/1/feedbacks/1`,
      { feedback: { type: 'negative' }, answers: { blacklist_hk: true } },
    ],
    [
      'POST',
      `api/v1/customers/${account}/homekeeper-did-not-show-up`,
      { ...noShow, performances, homekeeper_ids: [id] },
    ],
  ] as const) {
    assert.equal((await manager.send(method, path, body)).status, 403, path);
  }
});
