import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { Hono } from 'hono';
import { refuseTwinRoutes, type App } from '../http.ts';
import { startServer } from '../server.ts';
import { kind, Store } from '../store.ts';
import { Client, signUp, start } from './client.ts';

test('records are still there after a restart', async (t) => {
  const folder = mkdtempSync(join(tmpdir(), 'backend-'));
  t.after(() => rmSync(folder, { recursive: true }));
  const data = join(folder, 'new', 'data.sqlite');

  const before = await startServer({ data });
  const { token } = await signUp(before);
  await new Client(before, token).post('api/v1/customer/metadata', { key: 'theme_mode', value: 'dark' });
  await before.close();

  const after = new Client(await start(t, { data }), token);
  assert.deepEqual(await after.get('api/v1/customer/metadata?keys=theme_mode'), [
    { key: 'theme_mode', value: 'dark' },
  ]);
});

test('if a part of a transaction fails, only that part is undone', () => {
  const store = new Store(':memory:');
  const notes = kind<{ text: string }>('test notes');
  store.transaction(() => {
    store.create(notes, 1, { text: 'before' });
    assert.throws(() =>
      store.transaction(() => {
        store.create(notes, 1, { text: 'half done' });
        throw new Error('No money');
      }),
    );
    store.create(notes, 1, { text: 'after' });
  });
  assert.deepEqual(
    store.list(notes, 1).map(({ text }) => text),
    ['before', 'after'],
  );
});

test('live events resume after an interruption without losing one', async (t) => {
  const server = await start(t);
  const [ada, eve] = [await signUp(server), await signUp(server)];
  const { id: account } = await ada.get('api/v1/customer/me');
  const { id: other } = await eve.get('api/v1/customer/me');
  const types = 'events%5B%5D=notification.received';

  async function read(count: number, query: string, headers = {}) {
    const response = await fetch(`${server.address}/api/v1/customer/sse?${query}`, { headers });
    const events: { id: string; data: string }[] = [];
    let text = '';
    for await (const chunk of response.body?.pipeThrough(new TextDecoderStream()) ?? []) {
      text += chunk;
      for (const [, id = '', data = ''] of text.matchAll(/id: (\d+)\nevent: .*\ndata: (.*)\n\n/g))
        events.push({ id, data });
      if (events.length >= count) break;
      events.length = 0;
    }
    return events;
  }
  const publish = (data: number) => server.events.publish(account, 'notification.received', data);

  const first = read(1, `access_token=${ada.token}&${types}`);
  setTimeout(() => {
    server.events.publish(other, 'notification.received', 'for eve');
    server.events.publish(account, 'another.type', 0);
    publish(1);
  }, 100);
  const [seen] = await first;
  assert.equal(seen?.data, '1');

  publish(2);
  publish(3);
  const address = `access_token=${ada.token}&${types}`;
  const missed = await read(2, `${address}&last_event_id=${seen?.id}`);
  assert.deepEqual(
    missed.map(({ data }) => data),
    ['2', '3'],
  );
  const again = await read(1, `${address}&last_event_id=${seen?.id}`, { 'Last-Event-ID': missed[0]?.id });
  assert.deepEqual(
    again.map(({ data }) => data),
    ['3'],
  );
});

test('the application is served for every page, its hashed files for good', async (t) => {
  const server = await start(t, { static: new URL('fixtures/application', import.meta.url).pathname });
  const page = await fetch(`${server.address}/job/12/13`, { headers: { Accept: 'text/html' } });
  assert.match(await page.text(), /<title>Application/);
  assert.equal(page.headers.get('Cache-Control'), 'no-cache');
  assert.equal(page.headers.get('Content-Security-Policy'), "frame-ancestors 'self'");
  const script = await fetch(`${server.address}/main-aB_d2345.js`);
  assert.match(script.headers.get('Cache-Control') ?? '', /immutable/);
  const icon = await fetch(`${server.address}/assets/cloud-download.svg`);
  assert.equal(icon.headers.get('Cache-Control'), 'no-cache');
  assert.equal(await script.text(), 'start();\n');
  assert.equal((await fetch(`${server.address}/chunk-GONE2345.js`)).status, 404);
  assert.equal(
    (await fetch(`${server.address}/api/v1/nothing`, { headers: { Accept: 'text/html' } })).status,
    404,
  );
});

test('a second route for one method and path, or a second kind of one name, is refused', () => {
  const app: App = new Hono();
  app.get('/tips/:id{[0-9]+}', (_, next) => next());
  app.get('/tips/:id{[0-9]+}', (c) => c.json({}));
  app.put('/tips/:id{[0-9]+}', (c) => c.json({}));
  refuseTwinRoutes(app);
  app.get('/tips/:tip', (c) => c.json({}));
  assert.throws(() => refuseTwinRoutes(app), /two routes for GET \/tips\/:id/);
  assert.throws(() => kind('address'), /two kinds of record named "address"/);
});

test('answers are compressed', async (t) => {
  const { headers } = await new Client(await start(t)).send('GET', 'api/v1/customer/service-types');
  assert.equal(headers.get('Content-Encoding'), 'gzip');
});
