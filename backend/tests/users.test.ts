import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { addTask } from '../maintenance/tasks.ts';
import { sendBill } from '../outside/pros.ts';
import { charges } from '../records/credit.ts';
import { invoices } from '../records/invoice.ts';
import { paymentMethods } from '../records/payment-method.ts';
import { pros } from '../records/pro.ts';
import { webhooks } from '../records/webhook.ts';
import { workflows } from '../records/workflow.ts';
import { Client, signIn, signInAs, start } from './client.ts';

const users = 'api/v1/customer/customer-members';
const groups = 'api/v1/customer/account-teams';
const members = 'api/v1/customer/account-team-members';
const properties = 'api/v1/customer/account-team-addresses';
const newcomer = {
  first_name: 'Iris',
  last_name: 'Cole',
  email: 'iris@example.com',
  password: 'first words',
};

interface Group {
  id: number;
  name: string;
  parent_team_id: number | null;
  address_ids: number[];
  team_members: { id: number; customer_member_id: number; customer_member_name: string }[];
}

const groupsOf = (client: Client): Promise<Group[]> => client.get(`${groups}?includes=team_members`);
const membership = (user: number, group: number) => ({
  customer_member_id: user,
  customer_account_team_id: group,
  role: 'manage',
});

async function rentalAccount(t: TestContext) {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const people: { id: number; first_name: string }[] = await owner.get(users);
  return {
    server,
    owner,
    account: (await owner.get('api/v1/customer/me')).id as number,
    admin: await signInAs(server, 'rental.admin@example.com'),
    manager: await signInAs(server, 'rental.manager@example.com'),
    user: (name: string) => people.find(({ first_name }) => first_name === name)?.id ?? assert.fail(name),
    group: async (name: string) =>
      (await groupsOf(owner)).find((group) => group.name === name) ?? assert.fail(name),
  };
}

test("actions that a role doesn't allow are refused and change nothing", async (t) => {
  const { server, owner, admin, manager, user, group } = await rentalAccount(t);
  const stranger = await signInAs(server, 'office@example.com');
  const [maya, ben, lucia, dana] = [user('Maya'), user('Ben'), user('Lucía'), user('Dana')];
  const [austin, california, beaches] = [
    await group('Austin'),
    await group('California'),
    await group('Beaches'),
  ];
  const [foreign] = await stranger.get('api/v1/customer/addresses');
  const state = async () => [await owner.get(users), await groupsOf(owner)];
  const before = await state();

  const cases: [Client, string, string, object, number][] = [
    [manager, 'POST', users, newcomer, 403],
    [manager, 'PUT', `${users}/${dana}`, { password: 'mine from now' }, 403],
    [manager, 'DELETE', `${users}/${dana}`, {}, 403],
    [manager, 'POST', `${users}/${lucia}/change-role`, { role: 'admin' }, 403],
    [manager, 'POST', groups, { name: 'Mine' }, 403],
    [manager, 'PUT', `${groups}/${austin.id}`, { name: 'Mine' }, 403],
    [manager, 'DELETE', `${groups}/${austin.id}`, {}, 403],
    [manager, 'POST', members, membership(lucia, beaches.id), 403],
    [manager, 'DELETE', `${members}/${austin.team_members[0]?.id}`, {}, 403],
    [
      manager,
      'POST',
      `${properties}/add`,
      { account_team_id: austin.id, address_ids: beaches.address_ids[0] },
      403,
    ],
    [
      manager,
      'POST',
      `${properties}/remove`,
      { account_team_id: austin.id, address_ids: austin.address_ids[0] },
      403,
    ],
    [admin, 'PUT', `${users}/${maya}`, { password: 'mine from now' }, 403],
    [admin, 'DELETE', `${users}/${maya}`, {}, 403],
    [admin, 'DELETE', `${users}/${ben}`, {}, 403],
    [admin, 'POST', `${users}/${maya}/change-role`, { role: 'member' }, 403],
    [admin, 'POST', `${users}/${ben}/change-role`, { role: 'member' }, 403],
    [owner, 'POST', `${users}/${ben}/change-role`, { role: 'owner' }, 403],
    [owner, 'POST', members, membership(maya, austin.id), 422],
    [owner, 'POST', users, { ...newcomer, email: 'HOME@example.com' }, 422],
    [owner, 'POST', users, { ...newcomer, password: 'short' }, 422],
    [owner, 'PUT', `${users}/${ben}`, { first_name: 'Other', email: 'home@example.com' }, 422],
    [owner, 'PUT', `${users}/${ben}`, { email: '' }, 422],
    [owner, 'POST', groups, { name: '  ' }, 422],
    [owner, 'PUT', `${groups}/${california.id}`, { name: 'Loop', parent_team_id: california.id }, 422],
    [owner, 'PUT', `${groups}/${california.id}`, { name: 'Loop', parent_team_id: beaches.id }, 422],
    [owner, 'POST', `${properties}/add`, { account_team_id: austin.id, address_ids: foreign.id }, 404],
    [stranger, 'PUT', `${users}/${ben}`, { password: 'mine from now' }, 404],
    [stranger, 'POST', groups, { name: 'Below', parent_team_id: austin.id }, 404],
  ];
  for (const [client, method, path, body, status] of cases) {
    assert.equal(
      (await client.send(method, path, body)).status,
      status,
      `${method} ${path} ${JSON.stringify(body)}`,
    );
  }
  await admin.post(`${users}/${ben}/change-role`, { role: 'admin' });
  await owner.post(members, membership(lucia, austin.id));
  await owner.post(`${properties}/add`, {
    account_team_id: austin.id,
    address_ids: `${austin.address_ids[0]}`,
  });
  assert.deepEqual(await state(), before);
});

test('a group manager reads their own groups, and of other people the names only', async (t) => {
  const { owner, manager, user, group } = await rentalAccount(t);
  const [austin, sanDiego] = [await group('Austin'), await group('San Diego')];
  await owner.post(members, membership(user('Lucía'), sanDiego.id));
  await owner.post(members, membership(user('Dana'), sanDiego.id));

  assert.deepEqual(
    (await groupsOf(manager)).map(({ name, parent_team_id }) => [name, parent_team_id]),
    [
      ['Austin', null],
      ['San Diego', null],
    ],
  );
  const seen: { id: number }[] = await manager.get('api/v1/customer/addresses');
  assert.deepEqual(
    new Set(seen.map(({ id }) => id)),
    new Set([...austin.address_ids, ...sanDiego.address_ids]),
  );
  assert.equal(
    (await manager.send('GET', `${members}?account_team_id=${(await group('Beaches')).id}`)).status,
    404,
  );

  const [dana] = await manager.get(
    `${users}?includes=team_addresses_permissions&filters[ids]=${user('Dana')}`,
  );
  assert.equal(dana.email, 'dana.whitfield@example.com');
  assert.equal(dana.team_addresses_permissions.length, 1);
  assert.deepEqual(await manager.get(`${users}?filters[first_name]=Ben`), [
    { id: user('Ben'), first_name: 'Ben', last_name: 'Okafor' },
  ]);
  assert.deepEqual(await manager.get(`${users}?filters[email]=rental.admin@example.com`), []);
});

test("a new user can sign in at once, and is an admin only if roles can't be chosen", async (t) => {
  const server = await start(t, { samples: true });
  for (const [account, role] of [
    ['rental', 'member'],
    ['home', 'admin'],
  ]) {
    const owner = await signInAs(server, `${account}@example.com`);
    const email = `new.${account}@example.com`;
    const made = await owner.post(users, { ...newcomer, email, role: 'owner' });
    assert.doesNotMatch(JSON.stringify([made, await owner.get(users)]), /password/);
    const { current_user } = await (await signIn(server, email, newcomer.password)).get('api/v1/customer/me');
    assert.equal(current_user.role, role);
  }
});

test('each user chooses a language and look, and a new one begins with the language and first look of whoever adds them', async (t) => {
  const { server, owner, admin } = await rentalAccount(t);
  const metadata = 'api/v1/customer/metadata';
  await owner.post(metadata, { key: 'language', value: 'fr' });
  await admin.post(metadata, { key: 'language', value: 'es' });
  await admin.post(metadata, { key: 'theme_mode', value: 'light' });
  await admin.post(metadata, { key: 'app_theme_variant', value: 'system' });
  await admin.post(users, newcomer);
  const iris = await signIn(server, newcomer.email, newcomer.password);
  const chosen = async (client: Client) => {
    const keys = 'external.language,theme_mode,app_theme_variant';
    const entries: { value: string }[] = await client.get(`${metadata}?keys[]=${keys}`);
    return entries.map(({ value }) => value);
  };
  assert.deepEqual(await Promise.all([owner, admin, iris].map(chosen)), [
    ['fr'],
    ['es', 'light', 'system'],
    ['es', 'system'],
  ]);
});

test("a new password ends the user's other sessions", async (t) => {
  const { server, manager, user } = await rentalAccount(t);
  const elsewhere = await signInAs(server, 'rental.manager@example.com');
  await manager.put(`${users}/${user('Lucía')}`, { password: 'other words' });
  assert.equal((await elsewhere.send('GET', users)).status, 401);
  await manager.get(users);
  await signIn(server, 'rental.manager@example.com', 'other words');
});

test('mails to a user go to their new address, and end when the user is deleted', async (t) => {
  const { server, account, owner, admin, user } = await rentalAccount(t);
  const api = 'api/v1/customer';
  const jobAlert = 4;
  for (const person of [owner, admin]) {
    const wish = { workflow_template_id: jobAlert };
    const path = `${api}/workflows/create-from-workflow-template?includes=draft_version`;
    const { id, draft_version } = await person.post(path, wish);
    await person.post(`${api}/workflow-versions/${draft_version.id}/publish`);
    await person.post(`${api}/workflows/${id}/unpause`);
  }
  await owner.put(`${api}/settings`, { invoices: { alt_email: 'rental.admin@example.com' } });
  const [{ id: address_id }] = await owner.get(`${api}/addresses`);
  const [pro] = server.store.list(pros, account);
  const mailsAfter = async (change: () => Promise<unknown>) => {
    await change();
    const before = (await owner.get('local/mails')).length;
    addTask(server, account, { address_id, title: 'Broken window' }, { by: 'Rosa' });
    sendBill(server, account, { homekeeper_id: pro!.id, address_id, amount: 9000 });
    const mails: { to: string; subject: string }[] = await owner.get('local/mails');
    return mails
      .slice(0, mails.length - before)
      .map(({ to, subject }) => `${to}: ${/alert|bill/i.exec(subject)?.[0].toLowerCase()}`)
      .sort();
  };

  const email = 'maya@example.com';
  assert.deepEqual(await mailsAfter(() => owner.put(`${api}/settings`, { profile: { email } })), [
    'maya@example.com: alert',
    'rental.admin@example.com: alert',
    'rental.admin@example.com: bill',
  ]);
  assert.deepEqual(await mailsAfter(() => owner.delete(`${users}/${user('Ben')}`)), [
    'maya@example.com: alert',
    'maya@example.com: bill',
  ]);
  const alerts = server.store.list(workflows, account).filter(({ name }) => name === 'Job Alert');
  assert.deepEqual(
    alerts.map(({ paused_at }) => !!paused_at),
    [false, true],
  );
  const restart = await owner.send('POST', `${api}/workflows/${alerts[1]!.id}/unpause`);
  assert.match(restart.body.error.message, /"To" of "Send Email"/);
});

test('live events follow a change of groups, and end with the user', async (t) => {
  const { server, account, owner, manager, user, group } = await rentalAccount(t);
  const [austin, beaches] = [await group('Austin'), await group('Beaches')];
  const stream = await fetch(`${server.address}/api/v1/customer/sse?access_token=${manager.token}`);
  const tell = (what: string, { address_ids }: Group) =>
    server.events.publish(account, 'news', what, address_ids[0]);

  tell('before', austin);
  await owner.post(members, membership(user('Lucía'), beaches.id));
  await owner.delete(`${members}/${austin.team_members[0]?.id}`);
  tell('left', austin);
  tell('joined', beaches);
  await owner.delete(`${users}/${user('Lucía')}`);
  tell('deleted', beaches);

  assert.deepEqual((await stream.text()).match(/(?<=data: ")\w+/g), ['before', 'joined']);
  assert.equal((await manager.send('GET', users)).status, 401);
  assert.deepEqual((await group('Beaches')).team_members, beaches.team_members);
});

test('a pending bill keeps its property in and out of groups, and a deleted group leaves nothing behind', async (t) => {
  const { server, account, owner, group } = await rentalAccount(t);
  const { store } = server;
  const [california, sanDiego, empty] = [
    await group('California'),
    await group('San Diego'),
    await group('New Listings'),
  ];
  const { id } = await group('Austin');
  await owner.put(`${groups}/${id}`, { name: 'Austin', parent_team_id: california.id });
  await owner.put(`${groups}/${sanDiego.id}`, { name: 'San Diego', parent_team_id: id });
  const [address_id] = (await group('Austin')).address_ids;
  const bills = store.list(invoices, account);
  for (const bill of bills) store.update(invoices, account, bill.id, { full_paid: true });
  const bill = bills[0]?.id ?? assert.fail();
  store.update(invoices, account, bill, { address_id, full_paid: false });

  for (const [method, path, account_team_id] of [
    ['POST', `${properties}/add`, empty.id],
    ['POST', `${properties}/remove`, id],
    ['DELETE', `${groups}/${id}`],
  ] as const) {
    const { body } = await owner.send(method, path, { account_team_id, address_ids: `${address_id}` });
    assert.match(body.error.message, /pending invoices/);
  }

  const traces = () => [
    store.list(paymentMethods, account).some(({ group_ids }) => group_ids.includes(id)),
    store.list(webhooks, account).some((webhook) => webhook.account_team_id === id),
  ];
  assert.deepEqual(traces(), [true, true]);
  store.update(invoices, account, bill, { full_paid: true });
  await owner.delete(`${groups}/${id}`);
  assert.deepEqual(traces(), [false, false]);
  assert.equal((await group('San Diego')).parent_team_id, california.id);
  const [lucia] = await owner.get(`${users}?includes=team_addresses_permissions&filters[first_name]=Lucía`);
  assert.deepEqual([lucia.role, lucia.team_addresses_permissions], ['member', []]);
});

test("a deleted property leaves its group, but the group's card still pays its bills", async (t) => {
  const { server, account, owner, group } = await rentalAccount(t);
  const austin = await group('Austin');
  const { id: address_id } = await owner.post('api/v1/customer/addresses', {
    address1: '1 Bay Street',
    city: 'Austin',
    add_state: 'TX',
    country_code: 'US',
    zip: '78701',
  });
  await owner.post(`${properties}/add`, { account_team_id: austin.id, address_ids: `${address_id}` });
  const [pro] = server.store.list(pros, account);
  const bill = sendBill(server, account, { homekeeper_id: pro!.id, address_id, amount: 9000 });
  await owner.delete(`api/v1/customer/addresses/${address_id}`);
  assert.deepEqual((await group('Austin')).address_ids, austin.address_ids);
  assert.match((await owner.send('DELETE', `${groups}/${austin.id}`)).body.error.message, /pending invoices/);

  const cards = await owner.get('api/v1/customer/payment-methods?includes=account_teams');
  const offered = cards.find(({ account_teams }: { account_teams: Group[] }) =>
    account_teams.some(({ address_ids }) => address_ids.includes(address_id)),
  );
  const byCard = { payment_method: { type: 'default_payment_method' } };
  await owner.post(`api/v1/customer/invoices/${bill.id}/pay`, byCard);
  assert.equal(server.store.list(charges, account).at(-1)?.payment_method_id, offered.id);
});

test('links and keys that a user has made end when the user is deleted', async (t) => {
  const { server, owner, admin, manager, user } = await rentalAccount(t);
  const api = 'api/v1/customer';
  const add = (client: Client) =>
    client.post(`${api}/webhooks`, {
      webhook_url: '/local/hooks/x',
      channel: 'slack',
      events: ['task.created'],
    });
  const ofCompany = [await add(owner), await add(admin)];
  await add(manager);
  const programs: Client[] = [];
  for (const person of [owner, admin])
    programs.push(new Client(server, (await person.post(`${api}/api-keys`)).token));

  const before: { id: number }[] = await owner.get(`${api}/webhooks`);
  for (const name of ['Ben', 'Lucía']) await owner.delete(`${users}/${user(name)}`);
  const left: { id: number }[] = await owner.get(`${api}/webhooks`);
  assert.equal(left.length, before.length - 1);
  for (const { id } of ofCompany) assert.ok(left.some((webhook) => webhook.id === id));
  const statuses = programs.map(async (program) => (await program.send('GET', `${api}/addresses`)).status);
  assert.deepEqual(await Promise.all(statuses), [200, 401]);
});
