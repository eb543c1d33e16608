import assert from 'node:assert/strict';
import { test } from 'node:test';
import { notify } from '../records/notification.ts';
import { signInAs, start, type Client } from './client.ts';

test('a group manager gets only the notifications of their own groups, and marks them as read for nobody else', async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const { id: account } = await owner.get('api/v1/customer/me');
  const stream = await fetch(`${server.address}/api/v1/customer/sse?access_token=${manager.token}`);
  for (const title of ['San Diego', 'Austin']) {
    const [{ id: address_id }] = await owner.get(`api/v1/customer/addresses?filters[city]=${title}`);
    notify(server, account, {
      address_id,
      title,
      template_key: 'news',
      page_data: { name: 'no_page', data: {} },
    });
  }

  const path = 'api/v1/customer/notifications';
  const [own, ...more] = await manager.get(`${path}?filters[template_key]=news`);
  assert.deepEqual([own.title, more], ['Austin', []]);
  let heard = '';
  for await (const text of stream.body?.pipeThrough(new TextDecoderStream()) ?? []) {
    if ((heard += text).includes('data:')) break;
  }
  assert.equal(/data: (.*)/.exec(heard)?.[1], `{"id":${own.id}}`);

  const [foreign] = await owner.get(`${path}?filters[title]=San Diego`);
  assert.equal((await manager.send('POST', `${path}/${foreign.id}/mark-as-read`)).status, 404);
  await manager.post(`${path}/mark-all-as-read`);
  const marks = async (reader: Client) =>
    (await reader.get(`${path}?filters[template_key]=news`)).map(
      ({ is_read }: { is_read: boolean }) => is_read,
    );
  assert.deepEqual([await marks(manager), await marks(owner)], [[true], [false, false]]);
});

test("a group manager can't add or change photos on another group's records", async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const manager = await signInAs(server, 'rental.manager@example.com');
  const [property] = await owner.get('api/v1/customer/addresses?filters[city]=San Diego');
  const [foreign] = await owner.get(`api/v1/customer/room-objects?filters[address_id]=${property.id}`);
  const [own] = await manager.get('api/v1/customer/room-objects');

  const path = 'api/v1/customer/photo-notes';
  const on = (object_id: number, type = 'room_object') => ({
    photo_notes: [{ type, object_id, photo_url: '/a.jpg' }],
  });
  await manager.post(path, on(own.id));
  assert.equal((await manager.send('POST', path, on(foreign.id))).status, 404);
  assert.equal((await manager.send('POST', path, on(foreign.id, 'made_up'))).status, 422);

  const [note] = await owner.post(path, on(foreign.id));
  assert.equal((await manager.send('DELETE', `${path}/${note.id}`)).status, 404);
  assert.deepEqual(
    (await owner.get(`api/v1/customer/addresses/${property.id}`)).photo_notes,
    property.photo_notes,
  );
});
