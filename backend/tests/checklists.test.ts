import assert from 'node:assert/strict';
import { test } from 'node:test';
import { completeJob, markToDo } from '../outside/pros-at-work.ts';
import { addresses } from '../records/address.ts';
import { pros } from '../records/pro.ts';
import { Place } from '../samples/place.ts';
import { addSamples } from '../samples/samples.ts';
import { Store } from '../store.ts';
import { signInAs, start } from './client.ts';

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
});
