import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { setImmediate } from 'node:timers/promises';
import { DateTime } from 'luxon';
import { RECOMMENDED_WORKFLOWS } from '../../src/automations/recommended-workflows.ts';
import { saveCard } from '../money/methods.ts';
import { publishFeed, type FeedEvent } from '../outside/calendar-feeds.ts';
import { connectToPartner, partnerRequests } from '../outside/partner-system.ts';
import { callEnds } from '../outside/phones.ts';
import { completeJob } from '../outside/pros-at-work.ts';
import { proWrites, sendBill } from '../outside/pros.ts';
import { receiveWorkflowMail } from '../outside/workflow-starters.ts';
import { addresses } from '../records/address.ts';
import { createJob } from '../jobs/new-jobs.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { createPro } from '../pros/private-pros.ts';
import { pros } from '../records/pro.ts';
import { sourceType } from '../records/source-type.ts';
import { cardToken } from '../samples/cards.ts';
import { createSource } from '../stays/sources.ts';
import { actions, actionTypes } from '../workflows/actions.ts';
import { conditionHolds } from '../workflows/conditions.ts';
import { onlyIf, step } from '../workflows/templates.ts';
import { fillIn } from '../workflows/texts.ts';
import { triggers, triggerTypes } from '../workflows/triggers.ts';
import type { DraftStep } from '../workflows/versions.ts';
import { Client, signInAs, signUp, start } from './client.ts';

const api = 'api/v1/customer';
const runs = `${api}/workflow-version-runs`;
const day = (offset: number) => addDays(todayAt({ timezone: 'America/Los_Angeles' }), offset);
const mail = (body: string, to = 'desk@example.com') =>
  step(actions.sendEmail, { to, subject: 'News', body });

async function host(t: TestContext) {
  const server = await start(t);
  const client = await signUp(server);
  const { id: account, customer_account: me } = await client.get(`${api}/me`);
  const addProperty = async (address_name: string): Promise<number> => {
    const place = { address1: '1 Cass Street', city: 'San Diego', zip: '92109', add_state: 'CA' };
    return (await client.post(`${api}/addresses`, { ...place, country_code: 'US', address_name })).id;
  };
  const property = await addProperty('Beach House');
  const save = (workflow_id: number, trigger_data: DraftStep, ...actions_data: DraftStep[]) =>
    client.post(`${api}/workflow-versions/save-draft`, { workflow_id, trigger_data, actions_data });
  const create = async (): Promise<number> => (await client.post(`${api}/workflows`, { name: 'Mine' })).id;
  let stays = 0;
  return {
    server,
    client,
    account,
    me,
    property,
    addProperty,
    create,
    save,
    running: async (trigger: DraftStep, ...steps: DraftStep[]) => {
      saveCard(server.store, account, cardToken());
      const id = await create();
      await client.post(`${api}/workflow-versions/${(await save(id, trigger, ...steps)).id}/publish`);
      await client.post(`${api}/workflows/${id}/unpause`);
      return id;
    },
    addStay: (total_guests: number, address_id = property) =>
      client.post(`${api}/guest-reservations`, {
        address_id,
        total_guests,
        check_in_date: day(++stays * 3),
        check_out_date: day(stays * 3 + 2),
      }),
    mails: async (): Promise<string[]> =>
      (await client.get('local/mails?to=desk@example.com')).map(({ text }: { text: string }) => text),
    statuses: async (): Promise<string[]> =>
      (await client.get(runs)).map(({ status }: { status: string }) => status),
  };
}

test('a save keeps step ids, never uses one twice, and accepts unknown inputs', async (t) => {
  const { create, save } = await host(t);
  const id = await create();
  const hook = step(triggers.inboundWebhook, { example_payload: '{"guest":{"name":"Ines"}}', unknown: [1] });
  const first = await save(id, hook, step(actions.createTask), mail(''));
  assert.deepEqual(first.workflow_version_trigger.input_values, hook.input_values);
  assert.equal(first.workflow_version_trigger.output_variables[0].key, '{{1.guest.name}}');

  await save(id, { ...hook, step_id: 1 }, { ...step(actions.createTask), step_id: 2 });
  const third = await save(id, { ...hook, step_id: 1 }, mail(''), {
    ...step(actions.createTask),
    step_id: 2,
  });
  const [added, kept] = third.workflow_version_actions;
  assert.deepEqual([added.step_id, kept.step_id, kept.output_variables[0].key], [4, 2, '{{2.task.id}}']);
  assert.ok(third.id > first.id);
});

test('a workflow is published only when it is complete, and started only when it is published and there is a card', async (t) => {
  const { server, client, account, create, save } = await host(t);
  const id = await create();
  const trigger = step(triggers.reservationCreated);
  const publish = async (...steps: [DraftStep, ...DraftStep[]]) =>
    client.send('POST', `${api}/workflow-versions/${(await save(id, ...steps)).id}/publish`, {});
  const unpause = async () => (await client.send('POST', `${api}/workflows/${id}/unpause`, {})).status;
  const read = () => client.get(`${api}/workflows/${id}?includes=published_version,draft_version`);

  const refused: [[DraftStep, ...DraftStep[]], RegExp][] = [
    [[trigger], /add an action/],
    [[trigger, mail('<br>&nbsp;')], /"Body" of "Send Email"/],
    [[trigger, onlyIf('{{1.property.name}}', 'text_contains', '')], /"Rules"/],
    [[step(triggers.inboundWebhook, { token: 'a/b' }), mail('Hi')], /"Token"/],
    [
      [{ ...trigger, step_id: 50 }, mail('{{50.property.name}}, {{50.job.date}}')],
      /^{{50.job.date}} in "Body" of "Send Email"/,
    ],
    [[step(triggers.inboundWebhook, { token: 'a' }), mail('{{50.code}}')], /^{{50.code}}/],
    [
      [trigger, mail('{{60.task.title}}'), { ...step(actions.createTask, { title: 'Later' }), step_id: 60 }],
      /^{{60.task.title}}/,
    ],
  ];
  for (const [steps, message] of refused) assert.match((await publish(...steps)).body.error.message, message);
  assert.equal(await unpause(), 422);

  const { body: version } = await publish(trigger, mail('Hi'));
  assert.equal((await read()).draft_version, null);
  assert.equal(await unpause(), 402);
  saveCard(server.store, account, cardToken());
  assert.equal(await unpause(), 200);

  const newer = await save(id, trigger);
  await client.post(`${api}/workflow-versions/${version.id}/publish`);
  const { published_version, draft_version, paused_at } = await read();
  assert.deepEqual([published_version.id, draft_version.id, paused_at], [version.id, newer.id, null]);
});

test('the published version runs, for its properties, where its condition holds, until it is paused', async (t) => {
  const { client, property, addProperty, running, save, addStay, mails, statuses } = await host(t);
  const trigger = step(triggers.reservationCreated, { address_ids: [property] });
  const id = await running(
    trigger,
    onlyIf('{{1.reservation.guest_count}}', 'number_greater_than', '2'),
    mail('<b>{{1.reservation.guest_count}}</b> at {{1.property.name}}<br>Tea &amp; cake'),
  );
  await save(id, trigger, mail('Only a draft'));
  await addStay(2);
  await addStay(4);
  await addStay(5, await addProperty('Other'));
  await client.post(`${api}/workflows/${id}/pause`);
  await addStay(6);
  assert.deepEqual(await mails(), ['4 at Beach House\nTea & cake']);
  assert.deepEqual(await statuses(), ['completed', 'stopped']);

  await client.delete(`${api}/workflows/${id}`);
  assert.deepEqual(await statuses(), []);
});

test('a guest gets one message, however many calendars report the stay, and none after it', async (t) => {
  const { server, client, property, running, mails } = await host(t);
  const greeting = '{{1.reservation.source}} {{1.reservation.check_in_date}}';
  await running(step(triggers.reservationCreated), mail(greeting));
  await running(
    step(triggers.reservationCreated),
    onlyIf('{{1.reservation.source}}', 'text_contains', 'Airbnb'),
    mail(`Only ${greeting}`),
  );
  const days = (from: number, until: number) => ({ check_in_date: day(from), check_out_date: day(until) });
  const connect = (name: string, ...events: FeedEvent[]) =>
    client.post(`${api}/guest-reservation-sources`, {
      guest_reservation_source_type_id: sourceType('Airbnb', 'icalendar').id,
      data: { address_id: property, url: publishFeed(server, name, events) },
    });
  await client.post(`${api}/guest-reservations`, { address_id: property, ...days(3, 5) });
  await connect('one', { uid: 'a', ...days(3, 5) }, { uid: 'past', ...days(-9, -7) });
  await connect('two', { uid: 'b', ...days(3, 5) }, { uid: 'here', ...days(-1, 1) });
  assert.deepEqual((await mails()).sort(), [
    `Add Manually ${day(3)}`,
    `Airbnb ${day(-1)}`,
    `Only Airbnb ${day(-1)}`,
    `Only Airbnb ${day(3)}`,
  ]);
});

test('a failed action ends its run, not the request, and a workflow starts no workflow', async (t) => {
  const { client, property, running, mails } = await host(t);
  await running(
    step(triggers.issueReported),
    step(actions.createTask, { title: 'After {{1.issue.title}}', urgency: 'high' }),
    step(actions.conciergeAction, { body: 'See to {{2.task.title}}' }),
    mail('Hi', 'desk@example.com, {{2.task.title}}'),
    mail('Never'),
  );
  await client.post(`${api}/issue-reports`, { address_id: property, title: 'Leak', issue_report_type_id: 2 });
  const tasks: { title: string; address_id: number }[] = await client.get(`${api}/issue-reports`);
  assert.deepEqual(tasks.map(({ title }) => title).sort(), ['After Leak', 'Leak']);
  const [request] = await client.get(`${api}/concierge-items`);
  assert.equal(request.metadata.request_data.body, 'See to After Leak');
  const [run, ...others] = await client.get(runs);
  assert.deepEqual([run.status, run.workflow_version_action_runs.length, others], ['failed', 3, []]);
  assert.equal(run.workflow_version_action_runs[2].error.message, '"After" is not an email address.');
  assert.deepEqual(await mails(), []);
});

test('the account is told of the first failure after a success or a change; a run that a rule stops counts as neither', async (t) => {
  const { client, me, running, save, statuses } = await host(t);
  const trigger = { ...step(triggers.inboundWebhook, { token: 'abc' }), step_id: 1 };
  const id = await running(
    trigger,
    onlyIf('{{1.to}}', 'text_does_not_contain', 'nobody'),
    mail('Hi', '{{1.to}}'),
  );
  const hook = new Client({ address: me.workflow_webhook_url.slice(0, -1) });
  const told: number[] = [];
  for (const to of ['Ada', 'Ben', 'nobody', 'Cas', 'desk@example.com', 'nobody', 'Dan', 'Eve']) {
    await hook.post('abc', { to });
    told.push((await client.get(`${api}/notifications`)).length);
  }
  assert.deepEqual(told, [1, 1, 1, 1, 1, 1, 2, 2]);
  assert.equal((await statuses()).filter((status) => status === 'failed').length, 5);
  const [{ title }] = await client.get(`${api}/notifications`);
  assert.equal(title, 'Your workflow "Mine" has failed: "Dan" is not an email address.');

  await client.post(
    `${api}/workflow-versions/${(await save(id, trigger, mail('Hello', '{{1.to}}'))).id}/publish`,
  );
  for (const to of ['Fay', 'Gil']) await hook.post('abc', { to });
  assert.equal((await client.get(`${api}/notifications`)).length, 3);
});

test('a post to the webhook starts its workflow, and can neither redirect nor extend the request that the workflow sends', async (t) => {
  const { server, client, account, me, running, statuses } = await host(t);
  const connection_id = connectToPartner(server.store, account, 'Beds24', { api_key: 'key' });
  const source = createSource(server.store, account, { name: 'Beds24', format: 'api', connection_id });
  await running(
    step(triggers.inboundWebhook, { token: 'abc12' }),
    step(actions.integrationRequest, {
      guest_reservation_source_id: source.id,
      entity_type_id: 1,
      url: '/reservations/{{1.code}}',
      payload: '<pre>{<br>  "note": "{{1.note}}"<br>}</pre>',
    }),
  );
  const hook = new Client({ address: me.workflow_webhook_url.slice(0, -1) });
  const note = '", "admin": "<b>{{1.code}}</b>';
  assert.equal((await hook.send('POST', 'wrong', {})).status, 404);
  await hook.post('abc12', { code: 'R-1001', note });
  await hook.post('abc12', { code: 'R-1001?force=1' });
  assert.deepEqual(await statuses(), ['failed', 'completed']);
  assert.deepEqual(
    server.store.list(partnerRequests, account).map(({ path, payload }) => [path, payload]),
    [['/reservations/R-1001', { note }]],
  );
  assert.equal((await client.get(`${runs}?filters[search_text]=FORCE`)).length, 1);
});

test('the clock starts a daily workflow once a day, and a mail starts the workflow with its address', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-03-04T12:00Z') });
  const { server, account, me, running, mails } = await host(t);
  const daily = { time_of_day: 8, timezone: 'America/New_York', trigger_on_weekends: false };
  await running(step(triggers.everyDay, daily), mail('{{1.weekday}}'));
  for (const time of ['04T12:59', '05T13:00', '05T14:00', '06T13:00', '08T13:30']) {
    t.mock.timers.setTime(Date.parse(`2027-03-${time}Z`));
    // Somebody uses the account.
    await setImmediate();
    server.store.list(addresses, account);
  }
  await running(step(triggers.inboundEmail, { email_prefix: 'late' }), mail('{{1.email.subject}}'));
  for (const subject of ['Late', 'Early']) {
    const to = subject + me.workflow_inbound_email_suffix;
    receiveWorkflowMail(server, { to, from: 'guest@example.com', subject, text: '' });
  }
  assert.deepEqual(await mails(), ['Late', 'Monday', 'Friday']);
});

test('a finished job starts the workflows of its service, whose mail has its pictures', async (t) => {
  const { server, client, account, property, running } = await host(t);
  const service_type_key = 'regular_cleaning.one_hour';
  const attachments = ['https://files.example.com/map.png'];
  const body = '{{1.job.pro_name}}: {{1.job.service}}';
  await running(
    step(triggers.jobCompleted, { service_type_key, service_category_ids: [1] }),
    step(actions.sendEmail, { to: 'desk@example.com', subject: 'Done', body, attachments }),
  );
  await running(step(triggers.jobCompleted, { service_type_key: 'laundry.one_hour' }), mail('Never'));
  const pro = createPro(server.store, account, {
    name: 'Rosa Diaz',
    email: 'rosa@example.com',
    phone: null,
    address_ids: [property],
    service_type_ids: [1],
  });
  const order = { address_id: property, service_type_key, plan_id: null };
  const { job } = createJob(server, account, order, {
    date: day(-1),
    time: '10:30',
    homekeeper_ids: [pro.id],
  });
  completeJob(server, account, { job_id: job.id });
  const mails: { text: string; attachments: string[] }[] = await client.get(
    'local/mails?to=desk@example.com',
  );
  assert.deepEqual(
    mails.map((sent) => [sent.text, sent.attachments]),
    [['Rosa Diaz: 1 hour cleaning', attachments]],
  );
});

test('the workflow for coming jobs ignores finished work, the workflow for messages ignores calls, and a photo is mailed as a link', async (t) => {
  const { server, account, property, running, mails } = await host(t);
  const rosa = { name: 'Rosa Diaz', email: 'rosa@example.com', phone: null };
  const { id } = createPro(server.store, account, {
    ...rosa,
    address_ids: [property],
    service_type_ids: [1],
  });
  await running(step(triggers.jobScheduled), mail('A job comes'));
  await running(step(triggers.messageReceived), mail('{{1.message.text}}'));
  sendBill(server, account, { homekeeper_id: id, address_id: property, amount: 9000 });
  const order = { address_id: property, service_type_key: 'regular_cleaning.one_hour' };
  createJob(server, account, order, { date: day(-2), time: '10:00', homekeeper_ids: [id] });
  callEnds(server, account, { homekeeper_id: id, duration: 0 });
  proWrites(server, account, { homekeeper_id: id, text: 'Look:', files: ['/storage/sink.jpg'] });
  assert.deepEqual(await mails(), [`Look:\n${server.address}/storage/sink.jpg`]);
});

test('conditions compare texts, numbers, money and days', () => {
  const wednesday = DateTime.fromISO('2027-03-03T23:00', { zone: 'America/Los_Angeles' });
  const cases: [left: string, operator: string, right: string, holds: boolean, timezone?: string][] = [
    ['Airbnb', 'text_contains', 'BNB', true],
    ['10', 'number_greater_than', '9', true],
    ['', 'number_less_than', '3', false],
    ['$1,250.50', 'money_greater_than', '125049', true],
    ['$12.50', 'money_less_than', '1250', false],
    ['2027-03-03', 'date_equals', 'today', true],
    ['2027-03-04', 'date_equals', 'today', true, 'America/New_York'],
    ['2027-03-15', 'date_equals', 'monday', true],
    ['2027-03-07', 'date_before', 'monday', true],
    ['2027-03-04', 'date_after', '03/04/2027', false],
    ['', 'date_before', 'tomorrow', false],
  ];
  for (const [left_value, operator, right_value, holds, timezone] of cases) {
    const rule = { left_value, operator, right_value, timezone };
    assert.equal(conditionHolds([[rule]], wednesday), holds, JSON.stringify(rule));
  }
  const [yes, no] = ['a', ''].map((left_value) => ({ left_value, operator: 'exists' }));
  assert.equal(conditionHolds([[yes, no], []], wednesday), false);
  assert.equal(conditionHolds([[no], [yes, yes]], wednesday), true);
  assert.equal(
    fillIn('{{1.constructor}}{{2.a}}<a href="https://a.example">b</a>', new Map([[1, {}]])),
    'b (https://a.example)',
  );
});

test('recommended workflows name only what the catalogue has', () => {
  for (const { trigger, actions } of RECOMMENDED_WORKFLOWS) {
    const type = triggerTypes.find(
      ({ name, category }) => name === trigger.name && category === trigger.category,
    );
    const outputs = type?.outputs?.({}).map(({ path }) => path) ?? assert.fail(trigger.name);
    for (const { key } of trigger.inputs) assert.ok(type?.inputs.some((input) => input.key === key));
    for (const { key, ...texts } of actions) {
      const inputs = actionTypes.find((action) => action.key === key)?.inputs.map((input) => input.key);
      for (const [input, text] of Object.entries(texts)) {
        assert.ok(inputs?.includes(input), input);
        for (const [, path = ''] of text.matchAll(/step_id\.([\w.]+)/g))
          assert.ok(outputs.includes(path), path);
      }
    }
  }
});

test('every template can be published as it comes, and jobs and messages start workflows', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'home@example.com');
  const { id: account } = await owner.get(`${api}/me`);
  for (const { id: workflow_template_id } of await owner.get(`${api}/workflow-templates`)) {
    const path = `${api}/workflows/create-from-workflow-template?includes=draft_version`;
    const { id, paused_at, draft_version } = await owner.post(path, { workflow_template_id });
    assert.ok(paused_at);
    await owner.post(`${api}/workflow-versions/${draft_version.id}/publish`);
    await owner.post(`${api}/workflows/${id}/unpause`);
  }
  const { id: workflow_id } = await owner.post(`${api}/workflows`, { name: 'Keys' });
  const { id: version } = await owner.post(`${api}/workflow-versions/save-draft`, {
    workflow_id,
    trigger_data: step(triggers.messageReceived, { contains: 'key' }),
    actions_data: [mail('{{1.message.text}}')],
  });
  await owner.post(`${api}/workflow-versions/${version}/publish`);
  await owner.post(`${api}/workflows/${workflow_id}/unpause`);

  const [{ id: address_id }] = await owner.get(`${api}/addresses`);
  const pro = server.store.list(pros, account)[0] ?? assert.fail();
  const order = { address_id, service_type_key: 'regular_cleaning.one_hour', plan_id: null };
  createJob(server, account, order, { date: day(40), time: '10:30', homekeeper_ids: [pro.id] });
  for (const text of ['Hello', 'Where is the Key?'])
    proWrites(server, account, { homekeeper_id: pro.id, text });
  sendBill(server, account, { homekeeper_id: pro.id, address_id, amount: 9000 });

  const history: { workflow_name: string; status: string }[] = await owner.get(runs);
  assert.deepEqual(history.map((run) => `${run.workflow_name}: ${run.status}`).sort(), [
    'Airbnb: Offer an Early Check-In: stopped',
    'Friendly Reminder Email: completed',
    'Job Scheduled Email: completed',
    'Keys: completed',
    'Same Day Job Scheduled Email: stopped',
  ]);
  const [, , scheduled] = await owner.get('local/mails?to=home@example.com');
  assert.match(scheduled.text, new RegExp(`^Scheduled: 1 hour cleaning at .+ on ${day(40)} at 10:30`));
});

test("a group manager doesn't see the addresses that start workflows from outside", async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  for (const trigger_data of [
    step(triggers.inboundWebhook, { token: 'sesame' }),
    step(triggers.inboundEmail, { email_prefix: 'sesame' }),
  ]) {
    const { id } = await owner.post(`${api}/workflows`, { name: 'Door' });
    const draft = { workflow_id: id, trigger_data, actions_data: [mail('Hi')] };
    const save = () => owner.post(`${api}/workflow-versions/save-draft`, draft);
    await owner.post(`${api}/workflow-versions/${(await save()).id}/publish`);
    await save();
    for (const path of ['workflows', `workflows/${id}`]) {
      const read = `${api}/${path}?includes=published_version,draft_version`;
      assert.match(JSON.stringify(await owner.get(read)), /sesame/);
      assert.doesNotMatch(JSON.stringify(await manager.get(read)), /sesame/);
    }
  }
});

test('the history is filtered and paged; a member reads the runs of their properties, and writes nothing', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const [running, paused, unpublished] = await manager.get(`${api}/workflows?includes=draft_version`);
  const total = async (wish: string) =>
    Number((await owner.send('GET', `${runs}?${wish}`)).headers.get('X-Total-Records'));
  const all: { id: number; address_id: number; status: string }[] = await owner.get(runs);

  assert.equal(await total('filters[period[start_date]]=2023-8-10&per_page=5'), all.length);
  assert.deepEqual(await owner.get(`${runs}?page=2&per_page=5`), all.slice(5, 10));
  const earlier = await total(`filters[period[end_date]]=${day(-8)}`);
  assert.ok(earlier > 0 && earlier < all.length);
  assert.equal(await total(`filters[period[start_date]]=${day(-7)}`), all.length - earlier);
  assert.equal(await total(`filters[workflow_ids]=${running.id},${unpublished.id}`), 20);
  assert.ok(all.some(({ status }) => status === 'failed'));

  const own = (await manager.get(`${api}/addresses`)).map(({ id }: { id: number }) => id);
  const seen = all.filter(({ address_id }) => own.includes(address_id));
  assert.ok(seen.length > 0 && seen.length < all.length);
  assert.deepEqual(await manager.get(runs), seen);
  const [properties] = await manager.get(
    `${api}/workflow-inputs-data?workflow_step_id=1&workflow_step_type=Trigger`,
  );
  assert.equal(properties.input_options.length, own.length);
  const namedTo = async (reader: Client): Promise<(number | null)[]> =>
    (await reader.get(`${api}/workflows/${paused.id}?includes=published_version`)).published_version
      .workflow_version_trigger.input_values.address_ids;
  const told = (await namedTo(owner)).map((id) => (own.includes(id) ? id : null));
  assert.ok(told.includes(null));
  assert.deepEqual(await namedTo(manager), told);

  const writes = [
    ['PUT', `workflows/${paused.id}`, { name: 'Taken' }],
    ['DELETE', `workflows/${paused.id}`, {}],
    ['POST', `workflows/${paused.id}/unpause`, {}],
    ['POST', `workflow-versions/${running.draft_version.id}/publish`, {}],
    ['POST', 'workflow-versions/save-draft', { workflow_id: paused.id, trigger_data: { id: 1 } }],
  ] as const;
  const stranger = await signUp(server);
  for (const [method, path, body] of writes) {
    assert.equal((await manager.send(method, `${api}/${path}`, body)).status, 403, path);
    assert.equal((await stranger.send(method, `${api}/${path}`, body)).status, 404, path);
  }
});
