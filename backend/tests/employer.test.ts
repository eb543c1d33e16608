import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { balanceOf } from '../money/ledger.ts';
import { giveBack, pay } from '../money/paying.ts';
import { giveCredit, startCampaign } from '../outside/billing-staff.ts';
import { users } from '../records/account.ts';
import { credits, debits } from '../records/credit.ts';
import { transfers } from '../records/employee.ts';
import { issueToken } from '../tokens.ts';
import { Client, signIn, signInAs, signUp, start } from './client.ts';

const api = 'api/v1/customer';
const staff = `${api}/customer-employees`;
const balances = `${api}/employer/employee-credit-balance`;
const sending = `${api}/employer/add-employee-credit`;
const cancelling = `${api}/employer/cancel-employee-credit`;
const integrations = `${api}/customer-integrations`;
const linkToken = `${integrations}/create-merge-link-token`;

const ada = { first_name: 'Ada', last_name: 'Moss', email: 'ada@example.com' };

async function portal(t: TestContext) {
  const server = await start(t, { samples: true });
  const { store } = server;
  const owner = await signInAs(server, 'employer@example.com');
  const [campaign] = await owner.get(`${api}/customer-employee-campaigns`);
  const userOf = (email: string) => store.find(users, email)!;
  const employer = userOf('employer@example.com').account_id;
  const order = (...transfer_to: { customer_id: number; amount: unknown }[]) => ({
    transfer_from: { type: 'Campaign', id: campaign.id },
    transfer_to,
  });
  return {
    server,
    owner,
    employer,
    userOf,
    order,
    as: (email: string) => new Client(server, issueToken(store, 'access', userOf(email))),
    emails: async (): Promise<string[]> =>
      (await owner.get(`${staff}?exclude_inactive=true`)).map(
        (employee: { source_user_email: string }) => employee.source_user_email,
      ),
    balanceFor: async (id: number) =>
      (await owner.get(balances)).find(({ customer }: { customer: { id: number } }) => customer.id === id),
  };
}

test('credit is sent, spent, taken back and refunded, and no cent is lost', async (t) => {
  const { server, owner, employer, order, as, balanceFor } = await portal(t);
  const { store } = server;
  const { employee_customer_id: customer_id } = await owner.post(staff, ada);
  const before = balanceOf(store, employer);
  const state = async () => {
    const balance = await balanceFor(customer_id);
    return {
      company: balanceOf(store, employer) - before,
      own: balanceOf(store, customer_id),
      used: balance.lifetime_amount_used,
      cancelled: balance.lifetime_amount_cancelled,
    };
  };
  assert.deepEqual(await state(), { company: 0, own: 0, used: 0, cancelled: 0 });

  await owner.post(sending, order({ customer_id, amount: 10000 }));
  const { balance_details } = await as(ada.email).get(`${api}/billing/balance-history`);
  assert.equal(balance_details[0].transferred_from.account_name, 'Tidewater Labs');
  const [{ details }] = await owner.get(`${api}/billing/history`);
  assert.equal(details.at(-1).transferred_to.team.name, 'Ada Moss');
  pay(server, customer_id, { purpose: 'job', amount: 3500 });
  assert.deepEqual(await state(), { company: -10000, own: 6500, used: 3500, cancelled: 0 });

  const [{ credit_id }] = (await balanceFor(customer_id)).transfers;
  const cancellation = { employee_customer_id: customer_id, credit_ids: [credit_id] };
  await owner.post(cancelling, cancellation);
  assert.equal((await owner.send('POST', cancelling, cancellation)).status, 422);
  assert.deepEqual(await state(), { company: -3500, own: 0, used: 3500, cancelled: 6500 });

  giveBack(server, customer_id, { purpose: 'job', amount: 1000 });
  assert.deepEqual(await state(), { company: -3500, own: 1000, used: 2500, cancelled: 6500 });

  await as(ada.email).delete(`${api}/cancel-account`);
  assert.deepEqual(await state(), { company: -2500, own: 0, used: 2500, cancelled: 7500 });
  assert.equal((await owner.send('POST', sending, order({ customer_id, amount: 100 }))).status, 422);
});

test('a refused sending or cancellation changes nothing', async (t) => {
  const { server, owner, employer, userOf, order, balanceFor } = await portal(t);
  const { store } = server;
  const customer_id = userOf('home@example.com').account_id;
  const other = userOf('jonas.berg@example.com').account_id;
  const [{ credit_id }] = (await balanceFor(customer_id)).transfers;
  const all = balanceOf(store, employer);
  const books = () => [store.everywhere(credits), store.everywhere(debits), store.everywhere(transfers)];
  const before = books();

  for (const [path, body] of [
    ...[0, -100, 12.5, '100', all + 1].map((amount) => [sending, order({ customer_id, amount })] as const),
    [sending, order({ customer_id, amount: all }, { customer_id: other, amount: 1 })],
    [sending, order({ customer_id: userOf('rental@example.com').account_id, amount: 100 })],
    [sending, order({ customer_id: userOf('samuel.ortiz@example.com').account_id, amount: 100 })],
    [sending, { ...order({ customer_id, amount: 100 }), transfer_from: { type: 'Campaign', id: employer } }],
    [cancelling, { employee_customer_id: other, credit_ids: [credit_id] }],
    [cancelling, { employee_customer_id: customer_id, credit_ids: [credit_id, credit_id] }],
  ] as const) {
    assert.equal((await owner.send('POST', path, body)).status, 422, JSON.stringify(body));
  }
  const rival = await signUp(server, { account_type: 'employer' });
  await rival.post(staff, { ...ada, email: 'home@example.com' });
  const theft = { employee_customer_id: customer_id, credit_ids: [credit_id] };
  assert.equal((await rival.send('POST', cancelling, theft)).status, 422);
  assert.deepEqual(books(), before);
});

test('an employee is edited, removed and brought back without touching their own account', async (t) => {
  const { server, owner, userOf, emails } = await portal(t);
  const own = userOf('home@example.com');
  const [noah] = await owner.get(staff);
  assert.equal(noah.employee_customer_id, own.account_id);

  const renamed = { ...ada, email: 'noah@work.example', is_same_person: true };
  await owner.put(`${staff}/${noah.id}`, renamed);
  assert.deepEqual(userOf('home@example.com'), own);
  for (const refused of [
    { first_name: ' ' },
    { email: '' },
    { email: 'NOAH@work.example' },
    { email: 'home@example.com' },
    { email: 'employer@example.com' },
    // She manages a group of somebody else's account.
    { email: 'rental.manager@example.com' },
  ]) {
    const { status } = await owner.send('POST', staff, { ...ada, ...refused });
    assert.equal(status, 422, JSON.stringify(refused));
  }
  const twin = { ...ada, email: 'jonas.berg@example.com' };
  assert.equal((await owner.send('PUT', `${staff}/${noah.id}`, twin)).status, 422);

  await owner.delete(`${staff}/${noah.id}`);
  assert.ok(!(await emails()).includes(renamed.email));
  assert.equal(balanceOf(server.store, own.account_id), 15000);
  const back = await owner.post(staff, { ...ada, email: 'HOME@example.com' });
  assert.deepEqual(
    [back.id, back.employee_customer_id, back.inactivated_at],
    [noah.id, own.account_id, null],
  );
});

test('until the employee has signed in, a corrected email means another person, who gets the remaining credit', async (t) => {
  const { server, owner, userOf, order, as, balanceFor } = await portal(t);
  const { store } = server;
  const edit = async ({ id }: { id: number }, change: object) =>
    (await owner.put(`${staff}/${id}`, { ...ada, ...change })).employee_customer_id;
  const balance = (email: string) => balanceOf(store, userOf(email).account_id);

  await owner.delete(`${staff}/${(await owner.post(staff, ada)).id}`);
  const employee = await owner.post(staff, { ...ada, email: 'aad@example.com' });
  await owner.post(sending, order({ customer_id: employee.employee_customer_id, amount: 5000 }));
  pay(server, employee.employee_customer_id, { purpose: 'job', amount: 1500 });
  const own = await edit(employee, {});
  assert.deepEqual([balance('aad@example.com'), balance(ada.email)], [0, 3500]);
  assert.partialDeepStrictEqual(await balanceFor(own), {
    lifetime_amount_sent: 5000,
    lifetime_amount_used: 1500,
  });

  await owner.post(sending, order({ customer_id: own, amount: 1000 }));
  const mails = () => owner.get(`local/mails?to=${ada.email}`);
  assert.equal((await mails()).length, 2, 'One with each credit.');
  await assert.rejects(signUp(server, { email: ada.email }), /sent its link to your email/);
  const [newest] = await mails();
  const reset_password_token = /password-recovery\/(\w+)/.exec(newest.text)?.[1];
  const password = 'my own home';
  const choice = { password, confirm_password: password, reset_password_token };
  await new Client(server).post('api/v1/customers/change-password', choice);
  assert.equal(await edit(employee, { email: 'home@work.example' }), own);
  await owner.post(sending, order({ customer_id: own, amount: 1000 }));
  assert.equal((await mails()).length, 3);

  // This email was a customer's before the employer added it.
  const [noah] = await owner.get(staff);
  assert.deepEqual([noah.source_user_email, noah.is_customers_email], ['home@example.com', true]);
  await edit(noah, { email: 'noa@example.com' });
  assert.deepEqual([balance('home@example.com'), balance('noa@example.com')], [0, 15000]);
  const [{ title }] = await as('home@example.com').get(`${api}/notifications`);
  assert.equal(title, 'Tidewater Labs took back $150.00 of credit. Your card pays from now on.');
});

test('a person who leaves a shared home only leaves their own employer, who gets the remaining credit back', async (t) => {
  const { server, userOf, order, emails } = await portal(t);
  const home = await signInAs(server, 'home@example.com');
  const { id } = await home.post(`${api}/customer-members`, { ...ada, password: 'my own home' });
  const rival = await signUp(server, { account_type: 'employer' });
  const { account_id: company } = userOf(rival.email);
  const terms = { name: 'Home care', frequency: 'every_month', description: '' };
  const campaign = startCampaign(server, company, terms);
  giveCredit(server, company, { amount: 9000, reason: 'other' });
  const { employee_customer_id: customer_id } = await rival.post(staff, ada);
  const before = [balanceOf(server.store, customer_id), await emails()];
  const transfer_from = { type: 'Campaign', id: campaign.id };
  await rival.post(sending, { ...order({ customer_id, amount: 5000 }), transfer_from });
  await home.put(`${api}/customer-members/${id}`, { email: 'ada@home.example' });

  await home.delete(`${api}/customer-members/${id}`);
  assert.deepEqual([balanceOf(server.store, customer_id), await emails()], before);
  assert.equal(balanceOf(server.store, company), 9000);
  const [{ title }] = await home.get(`${api}/notifications`);
  assert.match(title, /took back \$50\.00 of credit\.$/);
  assert.deepEqual(await rival.get(`${staff}?exclude_inactive=true`), []);
});

test('a client whom a pro has entered hears of employer credit, and the link opens their account with all its content', async (t) => {
  const { server, owner, userOf, order } = await portal(t);
  const email = 'new.client@example.com';
  const { employee_customer_id: customer_id } = await owner.post(staff, { ...ada, email });
  await owner.post(sending, order({ customer_id, amount: 5000 }));
  const visitor = new Client(server);
  await visitor.post('api/v1/customers/recover-password', { email });

  const texts: string[] = (await visitor.get(`local/mails?to=${email}`)).map(
    ({ text }: { text: string }) => text,
  );
  const way = `${server.address}/password-recovery/`;
  const links = texts.flatMap((text) => text.split(way)[1]?.match(/\w+/)?.[0] ?? []);
  assert.equal(links.length, 2);
  const choice = { password: 'my own home', confirm_password: 'my own home' };
  await visitor.post('api/v1/customers/change-password', { ...choice, reset_password_token: links[0] });
  const dana = await signIn(server, email, choice.password);
  assert.equal((await dana.get(`${api}/addresses`)).length, 2);
  assert.equal((await dana.get(`${api}/billing/balance-history`)).balance, 5000);
  // From now on nobody else can sign up with this email.
  await assert.rejects(signUp(server, { email }), /already been taken/);
  assert.equal(userOf(email).account_id, customer_id);
});

test('a link token works once for its account, and linking again adds nobody twice', async (t) => {
  const { server, owner, emails } = await portal(t);
  const link = (client: Client, public_token: string) =>
    client.send('POST', integrations, { type: 'hris', key: 'merge', data: { public_token } });
  const before = (await emails()).length;

  const first = `${(await owner.post(linkToken)).link_token}:staffnook`;
  assert.equal((await link(await signUp(server, { account_type: 'employer' }), first)).status, 422);
  assert.equal((await link(owner, first)).body.integration_data.name, 'Staffnook');
  assert.equal((await link(owner, first)).status, 422);
  assert.equal((await emails()).length, before + 4);

  await link(owner, `${(await owner.post(linkToken)).link_token}:rosterwren`);
  assert.equal((await emails()).length, before + 6);
  assert.equal((await owner.get(integrations)).length, 2);

  await link(owner, `${(await owner.post(linkToken)).link_token}:staffnook`);
  assert.equal((await owner.get(integrations)).length, 2);
});

test('only owners and admins of employers reach the portal, and only owners link an HR system', async (t) => {
  const { server, owner, employer, as } = await portal(t);
  const { store } = server;
  const [{ id }] = await owner.get(staff);
  const colleague = store.list(users, employer).find(({ role }) => role === 'admin')!;
  const admin = as(colleague.email);
  await admin.get(balances);
  const public_token = `${(await owner.post(linkToken)).link_token}:staffnook`;
  const linking = { type: 'hris', key: 'merge', data: { public_token } };
  assert.equal((await admin.send('POST', linkToken, {})).status, 403);
  assert.equal((await admin.send('POST', integrations, linking)).status, 403);
  const link = await owner.post(integrations, linking);
  assert.equal((await admin.send('PUT', `${integrations}/${link.id}/deactivate`, {})).status, 403);

  store.update(users, employer, colleague.id, { role: 'member' });
  for (const client of [admin, as('rental@example.com')]) {
    for (const [method, path] of [
      ['GET', staff],
      ['POST', staff],
      ['PUT', `${staff}/${id}`],
      ['DELETE', `${staff}/${id}`],
      ['GET', `${api}/customer-employee-campaigns`],
      ['GET', balances],
      ['POST', sending],
      ['POST', cancelling],
      ['POST', linkToken],
    ] as const) {
      assert.equal((await client.send(method, path)).status, 403, `${method} ${path}`);
    }
  }
  const rival = await signUp(server, { account_type: 'employer' });
  assert.equal((await rival.send('PUT', `${staff}/${id}`, ada)).status, 404);
  assert.equal((await rival.send('DELETE', `${staff}/${id}`)).status, 404);
});
