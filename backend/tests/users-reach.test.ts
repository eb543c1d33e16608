import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { addresses } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import { issueReports } from '../records/issue-report.ts';
import { items } from '../records/item.ts';
import { jobMedias } from '../records/job-media.ts';
import { jobs } from '../records/job.ts';
import { notifications } from '../records/notification.ts';
import { photoNotes } from '../records/photo-note.ts';
import { plans } from '../records/plan.ts';
import { proPriorities } from '../records/pro-priority.ts';
import { reservations } from '../records/reservation.ts';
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

test('no list tells a group manager of a property outside their groups', async (t) => {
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
  ]) {
    assert.match(JSON.stringify(await owner.get(`${api}/${path}`)), trace, path);
    assert.doesNotMatch(JSON.stringify(await manager.get(`${api}/${path}`)), trace, path);
  }
});

test('a group manager neither reads nor writes a record of a property outside their groups', async (t) => {
  const { store, account, owner, manager, foreign } = await setUp(t);
  const one = <T extends { address_id?: number | null }>(kind: Kind<T>) =>
    store.list(kind, account).find((record) => foreign.some(({ id }) => id === record.address_id))?.id ??
    assert.fail(`The samples have no ${kind.name} outside Austin.`);
  const property = foreign[0]?.id;
  const job = one(jobs);

  // The owner, who asks last, shows that each record is there.
  const requests: [string, string, object?][] = [
    ['GET', `addresses/${property}`],
    ['GET', `addresses/${property}/homekeeper-list`],
    ['GET', `addresses/${property}/cards/list`],
    ['GET', `booking-details/${one(bookings)}`],
    ['GET', `cleanings/${job}/rooms`],
    ['GET', `cleanings/${job}/billing/info`],
    ['GET', `guest-reservations/${one(reservations)}/details`],
    ['GET', `issue-reports/${one(issueReports)}`],
    ['GET', `room-objects/${one(items)}`],
    ['PUT', `addresses/${property}`, { address_name: 'Mine' }],
    ['PUT', `address-homekeeper-priorities/${one(proPriorities)}`, { ignore_homekeeper_availability: true }],
    ['PUT', 'cleanings/assign-address-task-list-jobs', { job_ids: [job], address_task_list_id: null }],
    ['PUT', `photo-notes/${one(photoNotes)}`, { caption: 'Mine' }],
    ['POST', 'booking-notes', { booking_id: one(bookings), type: 'text', text: 'Mine' }],
    ['POST', `notifications/${one(notifications)}/mark-as-read`],
    ['POST', `plans/${one(plans)}/cancel`, {}],
    ['DELETE', `job-medias/${one(jobMedias)}`],
    ['DELETE', `guest-reservations/${one(reservations)}`],
  ];
  for (const [method, path, body] of requests) {
    assert.equal((await manager.send(method, `${api}/${path}`, body)).status, 404, `${method} ${path}`);
    assert.notEqual((await owner.send(method, `${api}/${path}`, body)).status, 404, `${method} ${path}`);
  }
});
