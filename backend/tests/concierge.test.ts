import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { staffCompletes, staffReplies } from '../outside/support-staff.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import { issueReports } from '../records/issue-report.ts';
import { reservations } from '../records/reservation.ts';
import { signInAs, signUp, start, type Client } from './client.ts';

const api = 'api/v1/customer';
const items = `${api}/concierge-items`;
const comments = `${api}/support/ticket-comments`;

async function setUp(t: TestContext) {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const account: number = (await owner.get(`${api}/me`)).id;
  const sample = (subject: string) =>
    server.store.list(conciergeItems, account).find(({ header_text }) => header_text === subject) ??
    assert.fail(subject);
  return { server, owner, account, sample };
}

const request = (type: string, data: object = {}) => ({
  type,
  data: { subject: 'Spare key', body: 'Where is it?', emails: [], attachments: [], ...data },
});
const ticketOf = async (client: Client, id: number) =>
  (await client.get(`${items}/${id}`)).components[0].value;
const listed = async (client: Client, filter: string): Promise<string[]> =>
  (await client.get(`${items}?${filter}`)).map(({ header_text }: { header_text: string }) => header_text);

test('customer and staff answer each other, and a reply reopens a finished request', async (t) => {
  const { server, owner, account } = await setUp(t);
  const heard: unknown[] = [];
  server.events.listen(account, undefined, ({ type, data }) =>
    heard.push((data as { type?: string }).type ?? type),
  );
  const { id, metadata } = await owner.post(
    items,
    request('support.how_to', { emails: ['copy@example.com'] }),
  );
  const reply = (content: string) =>
    owner.post(comments, { support_ticket_id: metadata.support_ticket_id, content });
  assert.equal((await ticketOf(owner, id)).status, 'waiting_on_vesk');

  staffReplies(server, account, { id, content: 'Under the mat.' });
  assert.equal((await ticketOf(owner, id)).status, 'waiting_on_customer');
  for (const to of ['rental@example.com', 'copy@example.com'])
    assert.equal((await owner.get(`local/mails?to=${to}`))[0].text, 'Under the mat.');

  staffCompletes(server, account, { id });
  await owner.post(`${items}/${id}/action`, { action_name: 'mark_ticket_as_closed' });
  assert.ok(!(await listed(owner, 'is_marked_done=false')).includes('Spare key'));
  await reply('It is not.');
  const ticket = await ticketOf(owner, id);
  assert.equal(ticket.status, 'waiting_on_vesk');
  assert.deepEqual(
    ticket.comments.map(({ content }: { content: string }) => content),
    ['Where is it?', 'Under the mat.', 'It is not.'],
  );
  assert.equal((await listed(owner, 'is_marked_done=false'))[0], 'Spare key');
  assert.deepEqual(heard, ['comment_added', 'comment_added', 'notification.received', 'comment_added']);

  const rate = async ({ id }: { id: number }) => {
    const word = {
      action_taken_key: 'chat_room_message_sent',
      action_object_id: id,
      feedback_status: 'approved',
    };
    return (await owner.send('POST', `${api}/action-taken-user-feedbacks`, word)).status;
  };
  assert.deepEqual([await rate(ticket.comments[0]), await rate(ticket.comments[1])], [422, 200]);
});

test('lists obey their filters, and comments come newest first in pages', async (t) => {
  const { owner, sample } = await setUp(t);
  const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();
  const tasks = 'concierge_item_type_key=concierge_task';
  const step = sample('Book pest control');
  const elsewhere = sample('Towels were left in the dryer').address_id;
  const cases: [filter: string, has: string, lacks: string][] = [
    [tasks, 'Book pest control', 'A reservation is missing'],
    [`not_${tasks},how_to`, 'A reservation is missing', 'Book pest control'],
    [`address_id=${step.address_id}`, 'Book pest control', 'Towels were left in the dryer'],
    [`address_id=${elsewhere}`, 'Find a carpet cleaner', 'Book pest control'],
    [`created_after=${daysAgo(7)}`, 'Find a carpet cleaner', 'Add my pool checklist'],
    [`created_before=${daysAgo(7)}`, 'Add my pool checklist', 'Find a carpet cleaner'],
    ['not_created_by=Genome', 'Welcome to your concierge', 'Add access notes'],
  ];
  for (const [filter, has, lacks] of cases) {
    const found = await listed(owner, filter);
    assert.deepEqual([found.includes(has), found.includes(lacks)], [true, false], filter);
  }

  const long = `${items}/${sample('Getting ready for the season').id}`;
  const { recent_comments } = await owner.get(`${long}?includes=recent_comments&comments_limit=50`);
  assert.deepEqual([recent_comments.length, recent_comments[0].content], [50, 'Answer 60']);
  const last = await owner.send('GET', `${long}/comments?page=3&per_page=50`);
  assert.deepEqual(
    [last.headers.get('X-Total-Records'), last.body.length, last.body[19].content],
    ['120', 20, 'Question 1'],
  );
});

test('an action plan ends and returns with its task, and is not ordered twice', async (t) => {
  const { server, owner, account } = await setUp(t);
  const task = server.store
    .list(issueReports, account)
    .find(({ title }) => title === 'Bathroom faucet drips');
  const path = `${api}/issue-reports/${task?.id}`;
  const change = (params: object) => owner.put(path, { params });
  const plan = (...subjects: string[]) =>
    owner.post(`${items}/create-many`, {
      issue_report_id: task?.id,
      concierge_items: subjects.map((subject) => request('support.concierge_task', { subject })),
    });
  const atWork = async () =>
    (await listed(owner, 'concierge_item_type_key=concierge_task&is_marked_done=false'))
      .filter((subject) => /^(Call|Book)/.test(subject) && subject !== 'Book pest control')
      .sort();

  const [call] = await plan('Call a plumber', 'Book a plumber');
  await change({ assigned_to_concierge: true });
  staffCompletes(server, account, { id: call.id });
  await owner.post(`${items}/${call.id}/action`, { action_name: 'mark_ticket_as_closed' });
  for (const [end, comeBack] of [
    [{ assigned_to_concierge: false }, { assigned_to_concierge: true }],
    [{ status: 'done' }, { status: 'approved' }],
    [{ archived: true }, { archived: false }],
  ]) {
    await change(end!);
    assert.deepEqual(await atWork(), [], JSON.stringify(end));
    await change(comeBack!);
    assert.deepEqual(await atWork(), ['Book a plumber']);
  }

  // The task is not ticked, as when the connection breaks after the plan was sent.
  for (let time = 0; time < 2; time++) await plan('Call a plumber', 'Book a plumber');
  assert.deepEqual(await atWork(), ['Book a plumber', 'Call a plumber']);
  await change({ assigned_to_concierge: false, status: 'done' });
  assert.deepEqual(await atWork(), []);
  await change({ assigned_to_concierge: true, status: 'approved' });
  assert.deepEqual(await atWork(), ['Book a plumber', 'Call a plumber']);
  await owner.delete(path);
  assert.deepEqual(await atWork(), []);
});

test('what is refused changes nothing', async (t) => {
  const { server, owner, account, sample } = await setUp(t);
  const stranger = await signUp(server);
  const { id } = sample('Find a carpet cleaner');
  const [stay] = server.store.list(reservations, account);
  const [task] = server.store.list(issueReports, account);
  const dispute = sample('Dispute Counter-Proposal').id;
  const upsell = server.store.list(conciergeItems, account).find(({ type }) => type.startsWith('upsell.'));
  const misplaced = { body: `property: ${sample('Book pest control').address_id}, reservation: ${stay?.id}` };
  const change = (params: object) => ({
    action_name: 'update_request_data',
    params: { subject: 'New', ...params },
  });
  const before = await owner.get(items);

  const cases: [Client, path: string, body: object, status: number][] = [
    [owner, items, request('support.unknown'), 422],
    [owner, items, request('upsell.late_checkout', misplaced), 422],
    [
      owner,
      `${items}/create-many`,
      { concierge_items: [request('support.concierge_task'), request('upsell.late_checkout')] },
      422,
    ],
    [owner, `${items}/${upsell?.id}/action`, change(misplaced), 422],
    [owner, `${items}/${id}/action`, change({ type: 'upsell.late_checkout' }), 422],
    [owner, `${items}/${id}/action`, { action_name: 'mark_upsell_as_done' }, 422],
    [owner, `${items}/${dispute}/action`, change({}), 422],
    [owner, `${items}/${dispute}/action`, { action_name: 'mark_ticket_as_closed' }, 422],
    [owner, comments, { support_ticket_id: id, content: '', attachments: [] }, 422],
    [owner, `${api}/concierge-rules`, { description: ' ' }, 422],
    [stranger, comments, { support_ticket_id: id, content: 'Hello' }, 404],
    [stranger, `${items}/create-many`, { concierge_items: [], issue_report_id: task?.id }, 404],
  ];
  for (const [client, path, body, status] of cases)
    assert.equal((await client.send('POST', path, body)).status, status, JSON.stringify(body));
  assert.deepEqual(await owner.get(items), before);
});

test('a group manager sees their own requests and the items of their properties, and changes no rule', async (t) => {
  const { server } = await setUp(t);
  const manager = await signInAs(server, 'rental.manager@example.com');
  await manager.post(items, request('support.how_to'));
  const seen = await listed(manager, '');
  assert.deepEqual(
    seen.map((subject) => subject.split(' for ')[0]),
    ['Spare key', 'Midstay Cleaning'],
  );
  assert.equal((await manager.send('POST', `${api}/concierge-rules`, { description: 'Mine' })).status, 403);
});

test('only the user sees their chat and its answers, and a group manager sees no requests of others', async (t) => {
  const { server, owner, account } = await setUp(t);
  const admin = await signInAs(server, 'rental.admin@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const asked: [subject: string, asker: Client, type: string][] = [
    ['Request 1', manager, 'support.how_to'],
    ['Request 2', owner, 'support.how_to'],
    ['Request 3', owner, 'support.other'],
    ['Request 4', admin, 'support.billing'],
  ];
  for (const [subject, asker, type] of asked) {
    const { id } = await asker.post(items, request(type, { subject }));
    staffReplies(server, account, { id, content: 'Under the mat.' });
  }
  const numbersIn = (texts: string[]) =>
    texts
      .flatMap((text) => /Request (\d)$/.exec(text)?.[1] ?? [])
      .sort()
      .join('');
  for (const [reader, numbers] of [
    [owner, '123'],
    [admin, '124'],
    [manager, '1'],
  ] as const) {
    const news: { title: string }[] = await reader.get(`${api}/notifications?per_page=20`);
    assert.equal(numbersIn(news.map(({ title }) => title)), numbers);
    assert.equal(numbersIn(await listed(reader, '')), numbers);
  }

  const { id } = (await owner.get(`${api}/customer-members`)).find(
    ({ email }: { email: string }) => email === 'rental.admin@example.com',
  );
  await owner.delete(`${api}/customer-members/${id}`);
  assert.equal(numbersIn(await listed(owner, '')), '1234');
});
