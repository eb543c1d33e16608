import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { addDays, todayAt } from '../jobs/times.ts';
import { addresses } from '../records/address.ts';
import { issueReports } from '../records/issue-report.ts';
import { items, pastUpkeep, upkeep } from '../records/item.ts';
import { jobs } from '../records/job.ts';
import { signInAs, start } from './client.ts';

const api = 'api/v1/customer';
const tasks = `${api}/issue-reports`;
const links = `${api}/issue-report-attachments`;
const plans = `${api}/maintenance-plans`;
const all = 'includes=members,bookings,issue_report_activities,room_objects';

interface Shown {
  id: number;
  title: string;
  status: string;
  display_order: number;
  address_id: number;
}

async function setUp(t: TestContext, email = 'rental@example.com') {
  const server = await start(t, { samples: true });
  const { store } = server;
  const owner = await signInAs(server, email);
  const { id: account } = await owner.get(`${api}/me`);
  const [home = assert.fail(), other = home] = store.list(addresses, account);
  const add = (title: string, more = {}): Promise<Shown> =>
    owner.post(tasks, { title, address_id: home.id, ...more });
  const itemAt = ({ id }: { id: number }) => store.where(items, account, 'address_id', id)[0]?.id;
  const jobAt = ({ id }: { id: number }) =>
    store.where(jobs, account, 'address_id', id).findLast((job) => job.job_progress === 'scheduled')
      ?.booking_id;
  return { server, store, account, owner, home, other, add, itemAt, jobAt };
}

test('a dropped task stands where it was dropped, and its column is numbered from 1', async (t) => {
  const { owner, add } = await setUp(t, 'home@example.com');
  const ids = new Map<string, number>();
  for (const title of 'ABC') ids.set(title, (await add(title)).id);
  for (const title of 'DE') ids.set(title, (await add(title, { status: 'approved' })).id);

  for (const [title, params, board] of [
    ['C', { status: 'reported', display_order: 0 }, 'CAB DE '],
    ['B', { status: 'reported', display_order: 1 }, 'CBA DE '],
    ['C', { status: 'reported', display_order: 3 }, 'BCA DE '],
    ['C', { status: 'reported', display_order: 3 }, 'BCA DE '],
    ['A', { status: 'approved', display_order: 2 }, 'BC DAE '],
    ['E', { status: 'done', display_order: null }, 'BC DA E'],
    ['D', { status: 'done' }, 'BC A ED'],
  ] as const) {
    await owner.put(`${tasks}/${ids.get(title)}`, { params });
    const list: Shown[] = await owner.get(tasks);
    const column = (status: string) => list.filter((task) => task.status === status);
    const titles = ['reported', 'approved', 'done'].map((status) =>
      column(status)
        .map(({ title }) => title)
        .join(''),
    );
    assert.equal(titles.join(' '), board);
    assert.ok(column(params.status).every((task, index) => task.display_order === index + 1));
  }
  assert.deepEqual((await owner.get(`${tasks}/${ids.get('C')}?${all}`)).activities, []);
});

test('the feed shows each change, link and photo once, and done tasks are resolved', async (t) => {
  const { owner, add, home, jobAt } = await setUp(t);
  const open = async () =>
    (await owner.get(`${api}/addresses/${home.id}?includes=open_issues_count`)).open_issues_count;
  const before = await open();
  const { id } = await add('Leak', {
    due_date: '',
    issue_report_photos: [{ photo_url: 'issue-reports/1/a.png' }],
  });
  const change = (params: object) => owner.put(`${tasks}/${id}`, { params });
  assert.equal(await open(), before + 1);
  assert.ok((await change({ status: 'done', title: 'Leak' })).resolved_at);
  assert.equal(await open(), before);
  assert.equal((await change({ status: 'approved' })).resolved_at, null);

  const job = { issue_report_id: id, attachable_type: 'Booking', attachable_id: jobAt(home) };
  const link = await owner.post(links, job);
  assert.equal((await owner.post(links, job)).attachment_id, link.attachment_id);
  await owner.post(`${api}/bookings/${job.attachable_id}/cancel`);
  const task = await owner.get(`${tasks}/${id}?${all}`);
  assert.equal(task.bookings[0].job_data.job_progress, 'client_cancelled');
  assert.match(task.issue_report_photos[0].photo_url, /^\/storage\/.*issue-reports\/1\/a\.png$/);
  assert.deepEqual(
    task.activities.map(({ data }: { data: object }) => data),
    [
      { attachable_type: 'Booking', attachable_id: job.attachable_id },
      { old_params: { status: 'done' }, new_params: { status: 'approved' } },
      { old_params: { status: 'reported' }, new_params: { status: 'done' } },
      { file_id: task.issue_report_photos[0].id },
    ],
  );

  await change({ archived: true });
  const listed = async (archived: boolean) =>
    (await owner.get(`${tasks}?filters[include_archived]=${archived}`)).some((task: Shown) => task.id === id);
  assert.deepEqual([await listed(false), await listed(true)], [false, true]);
  const values = await owner.put(`${tasks}/${id}`, { custom_fields: { floor: '2' } });
  assert.deepEqual([values.custom_fields.floor, values.title], ['2', 'Leak']);
});

test('what does not fit is refused and changes nothing', async (t) => {
  const { server, store, account, owner, add, home, other, itemAt, jobAt } = await setUp(t);
  const { id } = await add('Leak');
  const stranger = await signInAs(server, 'home@example.com');
  const [{ id: strangerId }] = await stranger.get(`${api}/customer-members`);
  const link = (attachable_type: string, attachable_id: unknown) => ({
    issue_report_id: id,
    attachable_type,
    attachable_id,
  });
  const plan = {
    name: 'Gutters',
    address_id: home.id,
    next_do_date: '2099-01-01',
    frequency_number: 1,
    frequency: 'years',
  };
  const stored = JSON.stringify(store.list(issueReports, account));

  for (const [method, path, body] of [
    ['PUT', `${tasks}/${id}`, { params: { status: 'doing' } }],
    ['PUT', `${tasks}/${id}`, { params: { urgency: 'soon' } }],
    ['PUT', `${tasks}/${id}`, { params: { issue_report_type_id: 1 } }],
    ['PUT', `${tasks}/${id}`, { params: { due_date: 'tomorrow' } }],
    ['PUT', `${tasks}/${id}`, { title: 'Not inside params' }],
    ['POST', tasks, { title: 'Nowhere' }],
    ['POST', tasks, { title: 'x'.repeat(201), address_id: home.id }],
    ['POST', links, link('Booking', jobAt(other))],
    ['POST', links, link('RoomObject', itemAt(other))],
    ['POST', links, link('CustomerMember', strangerId)],
    [
      'POST',
      `${api}/issue-report-activities`,
      { issue_report_id: id, activity_type: 'comment', comment: ' ' },
    ],
    ['POST', plans, { ...plan, name: ' ' }],
    ['POST', plans, { ...plan, frequency_number: 0 }],
    ['POST', plans, { ...plan, frequency_number: 51 }],
    ['POST', plans, { ...plan, room_object_id: itemAt(other) }],
  ] as const) {
    assert.equal((await owner.send(method, path, body)).status, 422, JSON.stringify(body));
  }
  assert.equal(JSON.stringify(store.list(issueReports, account)), stored);
  assert.deepEqual((await owner.get(`${tasks}/${id}?${all}`)).activities, []);
});

test('only its author deletes a comment, a link ends with its user, and a group manager stays within their groups', async (t) => {
  const { server, store, account, owner, add } = await setUp(t);
  const manager = await signInAs(server, 'rental.manager@example.com');
  const inAustin = store.list(addresses, account).find(({ city }) => city === 'Austin');
  const { id } = await add('Theirs', { address_id: inAustin?.id });
  const comments = `${api}/issue-report-activities`;
  const comment = await manager.post(comments, {
    issue_report_id: id,
    activity_type: 'comment',
    comment: 'Seen',
  });
  assert.equal((await owner.send('DELETE', `${comments}/${comment.id}`)).status, 403);
  await manager.delete(`${comments}/${comment.id}`);

  const foreign = await add('Not theirs');
  const user = { attachable_type: 'CustomerMember', attachable_id: comment.by_user.id };
  const link = await owner.post(links, { ...user, issue_report_id: foreign.id });
  assert.equal((await manager.send('DELETE', `${links}/${link.attachment_id}`)).status, 404);
  assert.equal(
    (await manager.send('PUT', `${tasks}/${id}`, { params: { address_id: foreign.address_id } })).status,
    422,
  );

  await owner.delete(`${api}/customer-members/${user.attachable_id}`);
  assert.equal((await owner.send('DELETE', `${links}/${link.attachment_id}`)).status, 404);
});

test('a plan makes one task on its day, even if that day is sent again', async (t) => {
  const { owner, home, itemAt } = await setUp(t);
  const day = addDays(todayAt(home), -15);
  const written = {
    name: 'Flush',
    address_id: home.id,
    room_object_id: itemAt(home),
    frequency_number: 1,
    frequency: 'weeks',
  };
  const { id } = await owner.post(plans, { ...written, next_do_date: `${day}T00:00:00+09:00` });

  for (const next_do_date of [`${day}T10:00:00.000Z`, day]) {
    const made = (await owner.get(`${tasks}?${all}`)).filter(({ title }: Shown) => title === 'Flush');
    assert.deepEqual([made.length, made[0].due_date, made[0].room_objects[0].id], [1, day, itemAt(home)]);
    const plan = (await owner.get(plans)).find((plan: Shown) => plan.id === id);
    assert.equal(plan.next_do_date, addDays(day, 21));
    await owner.put(`${plans}/${id}`, { ...written, next_do_date });
  }
});

test('a plan on the 31st comes back to it after a shorter month, until another day is picked', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-31T20:00Z') });
  const { owner, home } = await setUp(t);
  const written = { name: 'Filters', address_id: home.id, frequency_number: 1, frequency: 'months' };
  const { id } = await owner.post(plans, { ...written, next_do_date: '2027-01-31' });
  const nextDay = async (today: string) => {
    t.mock.timers.setTime(Date.parse(`${today}T20:00Z`));
    return (await owner.get(plans)).find((plan: Shown) => plan.id === id).next_do_date;
  };

  assert.equal(await nextDay('2027-01-31'), '2027-02-28');
  await owner.put(`${plans}/${id}`, { ...written, name: 'All filters', next_do_date: '2027-02-28' });
  assert.equal(await nextDay('2027-02-28'), '2027-03-31');
  await owner.put(`${plans}/${id}`, { ...written, next_do_date: '2027-02-28' });
  assert.equal(await nextDay('2027-02-28'), '2027-03-28');
});

test('a suggestion is answered once, with one task or one plan for its item', async (t) => {
  const { owner } = await setUp(t);
  const path = `${api}/maintenance-suggestions`;
  const [once, recurring, rejected, ...rest] = await owner.get(path);
  for (const [{ id }, answer, accept_as] of [
    [once, 'accept', 'one_time'],
    [recurring, 'accept', 'recurring'],
    [rejected, 'reject', undefined],
  ]) {
    await owner.post(`${path}/${id}/${answer}`, { accept_as });
    assert.equal((await owner.send('POST', `${path}/${id}/accept`, { accept_as: 'one_time' })).status, 404);
  }
  assert.deepEqual(await owner.get(path), rest);
  const itemsOf = async (list: string, title: string, field: string) =>
    (await owner.get(list))
      .filter((record: Record<string, unknown>) => (record['title'] ?? record['name']) === title)
      .flatMap((record: Record<string, unknown>) => record[field])
      .map(({ id }: Shown) => id);
  assert.deepEqual(await itemsOf(`${tasks}?${all}`, once.title, 'room_objects'), [once.room_object.id]);
  assert.deepEqual(await itemsOf(plans, recurring.title, 'room_object'), [recurring.room_object.id]);

  const { id, address_id } = (await owner.get(`${tasks}?${all}`)).find(
    ({ title }: Shown) => title === once.title,
  );
  const upkeep = `${api}/room-object-maintenance-instances/to-do?address_id=${address_id}&upcoming_days=9000`;
  const due = async () => (await owner.get(upkeep)).find((one: Shown) => one.id === once.id).due_date;
  const before = await due();
  await owner.put(`${tasks}/${id}`, { params: { status: 'done' } });
  assert.ok((await due()) > before, 'The task that is done has completed the maintenance.');
});

test('an accepted maintenance is done by its tasks, and suggested again when it is next due', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T20:00Z') });
  const { server, store, account } = await setUp(t);
  const path = `${api}/maintenance-suggestions`;
  const visit = async (day: string) => {
    t.mock.timers.setTime(Date.parse(`${day}T20:00Z`));
    const owner = await signInAs(server, 'rental@example.com');
    const ids = (await owner.get(path)).map(({ id }: Shown) => id);
    return { owner, suggests: ({ id }: Shown) => ids.includes(id) };
  };
  const { owner } = await visit('2027-01-04');
  const [rejected, deleted, recurring] = await owner.get(path);
  await owner.post(`${path}/${rejected.id}/reject`);
  await owner.post(`${path}/${deleted.id}/accept`, { accept_as: 'one_time' });
  await owner.post(`${path}/${recurring.id}/accept`, { accept_as: 'recurring' });
  const taskOf = async ({ title, address_id }: Shown, client = owner) =>
    (await client.get(tasks)).find((task: Shown) => task.title === title && task.address_id === address_id);
  await owner.delete(`${tasks}/${(await taskOf(deleted)).id}`);

  const spring = await visit('2027-01-20');
  assert.deepEqual([rejected, deleted, recurring].map(spring.suggests), [false, false, false]);
  const later = await visit('2028-03-01');
  assert.deepEqual([rejected, deleted, recurring].map(later.suggests), [true, true, false]);
  const again = (await later.owner.get(path)).find(({ id }: Shown) => id === rejected.id);
  assert.ok(again.due_date > rejected.due_date, 'It is not overdue since it was rejected.');

  await later.owner.get(plans);
  const { id } = await taskOf(recurring, later.owner);
  for (const status of ['done', 'approved', 'done'])
    await later.owner.put(`${tasks}/${id}`, { params: { status } });
  assert.ok((store.get(upkeep, account, recurring.id)?.next_due_date ?? '') > '2028-03-01');
  const done = store.list(pastUpkeep, account).filter(({ maintained_at }) => maintained_at > '2028-03-01');
  assert.equal(done.length, 1);

  const [{ id: plan }] = (await later.owner.get(plans)).filter(
    ({ name }: { name: string }) => name === recurring.title,
  );
  await later.owner.delete(`${plans}/${plan}`);
  assert.ok((await visit('2029-03-01')).suggests(recurring), 'Nothing else asks for it now.');
});

test('a shared link leads to the list with both ids', async (t) => {
  const { address } = await start(t);
  for (const [shared, page] of [
    ['tasks', 'maintenance'],
    ['archived-tasks', 'archived-maintenance'],
    ['recurring-tasks', 'recurring-maintenance'],
  ]) {
    const answer = await fetch(`${address}/${shared}/7/31`, { redirect: 'manual' });
    assert.equal(answer.headers.get('Location'), `/${page}/7/31`);
  }
});
