import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Client, signIn, signUp, start } from './client.ts';

test('a guest becomes a full account and keeps its content', async (t) => {
  const server = await start(t);
  const guest = await signUp(server, { first_name: 'Guest', last_name: '' });
  await guest.post('api/v1/customer/metadata', { key: 'language', value: 'pt' });

  const real = { first_name: 'Ana', last_name: 'Reis', email: 'ana@example.com' };
  await guest.put('api/v1/customer/settings', { profile: real });
  await guest.put('api/v1/customer/settings', { profile: { email: guest.email } });
  await guest.post('api/v1/customers/change-password', {
    password: 'a new secret',
    confirm_password: 'a new secret',
    current_password: 'open sesame',
  });
  await guest.put('api/v1/customer/settings', { profile: real });

  const ana = await signIn(server, 'Ana@example.com', 'a new secret');
  assert.equal((await ana.get('api/v1/customer/me')).customer_account.name, 'Ana Reis');
  assert.deepEqual(await ana.get('api/v1/customer/metadata?keys[]=external.language,theme_mode'), [
    { key: 'external.language', value: 'pt' },
  ]);
});

test('only an invalid token answers with code 401', async (t) => {
  const server = await start(t);
  const person = await signUp(server);
  const visitor = new Client(server);
  const credentials = { grant_type: 'password', username: person.email, password: 'guessed' };
  const customer = { email: person.email, password: 'open sesame', first_name: 'Eve' };

  const refused = await Promise.all([
    visitor.send('GET', 'api/v1/customer/me'),
    visitor.send('POST', 'api/v1/token', credentials),
    visitor.send('POST', 'api/v1/token', { grant_type: 'password', auth_token: 'used' }),
    visitor.send('POST', 'api/v1/customers', { customer }),
    person.send('POST', 'api/v1/customers', { customer }),
    person.send('GET', 'api/v1/customers/1234'),
    new Client(server, 'made-up').send('GET', 'api/v1/customer/me'),
  ]);
  assert.deepEqual(
    refused.map(({ status, body }) => [status, body.error.code]),
    [403, 422, 404, 403, 422, 404, 401].map((code) => [code, code]),
  );
  assert.equal(refused[4]?.body.error.message, 'Email has already been taken');
});

test('a sign-in ends 90 days after its last use', async (t) => {
  t.mock.timers.enable({ apis: ['Date'], now: Date.parse('2027-01-04T20:00Z') });
  const person = await signUp(await start(t));
  const statuses = [];
  for (const days of [60, 89, 91]) {
    t.mock.timers.setTime(Date.now() + days * 86_400_000);
    statuses.push((await person.send('GET', 'api/v1/customer/me')).status);
  }
  assert.deepEqual(statuses, [200, 200, 401]);
});

test('a recovery mail opens the account once and ends its other sessions', async (t) => {
  const server = await start(t);
  const person = await signUp(server);
  const visitor = new Client(server);
  assert.equal(
    (await visitor.send('POST', 'api/v1/customers/recover-password', { email: 'no@one.com' })).status,
    404,
  );
  await visitor.post('api/v1/customers/recover-password', { email: person.email });
  const [mail] = await visitor.get(`local/mails?to=${person.email}`);
  const link = (path: string) => new RegExp(`/${path}/(\\w+)`).exec(mail.text)?.[1];

  const login = { grant_type: 'password', auth_token: link('login') };
  assert.ok((await visitor.post('api/v1/token', login)).access_token);
  assert.equal((await visitor.send('POST', 'api/v1/token', login)).status, 404);

  const change = {
    password: 'found again',
    confirm_password: 'found again',
    reset_password_token: link('password-recovery'),
  };
  assert.deepEqual(await visitor.post('api/v1/customers/change-password', change), { email: person.email });
  assert.equal((await visitor.send('POST', 'api/v1/customers/change-password', change)).status, 404);
  assert.equal((await person.send('GET', 'api/v1/customer/me')).body.error.code, 401);
  assert.ok(await signIn(server, person.email, 'found again'));
});

test('an outside identity makes an account, opens it again, and opens no other', async (t) => {
  const server = await start(t);
  const person = await signUp(server);
  const visitor = new Client(server);
  const exchange = (sub: string, email: string) => {
    const claims = Buffer.from(JSON.stringify({ sub, email, given_name: 'Zoë' })).toString('base64url');
    return { grant_type: 'password', provider_name: 'google', provider_token: `e30.${claims}.` };
  };
  const first = await visitor.post('api/v1/token', exchange('1', 'zoe@example.com'));
  const second = await visitor.post('api/v1/token', exchange('1', 'zoe@example.com'));
  assert.deepEqual([first.is_new_user, second.is_new_user], [true, false]);
  assert.equal(first.customer_id, second.customer_id);
  assert.equal((await visitor.send('POST', 'api/v1/token', exchange('2', person.email))).status, 409);
});

test('the links of a recovery mail lead to this server and are no bearer tokens', async (t) => {
  const server = await start(t);
  const { email } = await signUp(server);
  await fetch(`${server.address}/api/v1/customers/recover-password`, {
    method: 'POST',
    headers: { Origin: 'https://thief.example' },
    body: JSON.stringify({ email }),
  });
  const [mail] = await new Client(server).get(`local/mails?to=${email}`);
  const links = [...mail.text.matchAll(/http\S+/g)].map(([link]) => new URL(link));
  assert.deepEqual(
    links.map(({ origin }) => origin),
    [server.address, server.address],
  );
  for (const { pathname } of links) {
    const bearer = new Client(server, pathname.split('/').at(-1));
    assert.equal((await bearer.send('GET', 'api/v1/customer/me')).status, 401);
  }
});

test('only a guest sets a password without the current one, and only once', async (t) => {
  const server = await start(t);
  const name = { first_name: 'Guest', last_name: '' };
  const [guest, person] = [await signUp(server, name), await signUp(server)];
  const choose = async (client: Client, password: string) => {
    const { id } = await client.get('api/v1/customer/me');
    return (await client.send('PUT', `api/v1/customers/${id}`, { customer: { password } })).status;
  };

  assert.equal(await choose(person, 'taken over'), 403);
  await person.put('api/v1/customer/settings', { profile: name });
  assert.equal(await choose(person, 'taken over'), 403);

  assert.equal(await choose(guest, 'my own secret'), 200);
  assert.equal(await choose(guest, 'my own secret'), 200, 'sent again after a lost answer');
  assert.equal(await choose(guest, 'taken over'), 403);
  assert.ok(await signIn(server, guest.email, 'my own secret'));
  const ofPartner = await signUp(server, { first_name: 'Client', last_name: '1' });
  assert.equal(await choose(ofPartner, 'my own secret'), 200);
});
