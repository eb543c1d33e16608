import assert from 'node:assert/strict';
import { on, once } from 'node:events';
import { test } from 'node:test';
import { WebSocket } from 'ws';
import { issueLiveToken } from '../outside/live-model.ts';
import type { RunningServer } from '../server.ts';
import { Client, signUp, start } from './client.ts';

const tokenPath = 'api/v1/customer/ephemeral-tokens/gemini';

async function connect(server: RunningServer, token: string, handle?: string) {
  const socket = new WebSocket(`${server.address}/local/live/ws/Talk?access_token=${token}`);
  const messages = on(socket, 'message');
  const closed = once(socket, 'close').then(([code]) => code);
  const send = (message: object) => socket.send(JSON.stringify(message));
  await once(socket, 'open');
  send({ setup: { model: 'models/any', sessionResumption: { handle } } });
  return { send, closed, next: async () => JSON.parse(String((await messages.next()).value?.[0])) };
}

test('a session takes a fresh token, a handle of that token, and JPEG frames', async (t) => {
  const server = await start(t);
  const config = { tools: [] };
  assert.equal((await new Client(server).send('POST', tokenPath, { config })).status, 403);
  const { token } = await (await signUp(server)).post(tokenPath, { config });
  const first = await connect(server, token);
  assert.deepEqual(await first.next(), { setupComplete: {} });
  const { newHandle } = (await first.next()).sessionResumptionUpdate;

  const otherToken = issueLiveToken(server, []);
  const expired = issueLiveToken(server, [], 0);
  for (const [key, handle] of [['auth_tokens/guess'], [expired], [token, 'guess'], [otherToken, newHandle]])
    assert.equal(await (await connect(server, key, handle)).closed, 1008);

  const resumed = await connect(server, token, newHandle);
  assert.deepEqual(await resumed.next(), { setupComplete: {} });
  await first.closed;
  resumed.send({ realtimeInput: { video: { mimeType: 'image/jpeg', data: 'iVBORw0KGgo=' } } });
  assert.equal(await resumed.closed, 1007);
});

test('without any input, the model says after at least five seconds that it understands no words', async (t) => {
  const server = await start(t);
  const session = await connect(server, issueLiveToken(server, ['send_transcript']));
  await session.next();
  await session.next();
  const began = performance.now();
  for (const sound of [Buffer.alloc(64_000, 0x20), Buffer.alloc(32_000)])
    session.send({
      realtimeInput: { audio: { mimeType: 'audio/pcm;rate=16000', data: sound.toString('base64') } },
    });

  const transcript = '(Speech of 2 seconds. The local stand-in understands no words.)';
  assert.equal((await session.next()).serverContent.inputTranscription.text, transcript);
  assert.deepEqual((await session.next()).toolCall.functionCalls[0].args, { transcript });
  assert.ok(performance.now() - began > 4900);
});
