import assert from 'node:assert/strict';
import { test } from 'node:test';
import { agentActs } from '../outside/agents.ts';
import { addSamples } from '../samples/samples.ts';
import { Store } from '../store.ts';
import { signInAs, signUp, start, type Client } from './client.ts';

const template = new Store(':memory:');
await addSamples(template);
const base = 'api/v1/customer/ai-agents';
const monthly = {
  enabled: null,
  instructions: 'Sum them up.',
  block_actions: ['notify_me'],
  input_values: { timezone: 'UTC', date_of_the_month: 3 },
};
const settings = {
  enabled: true,
  global: { instructions: 'Pay on Fridays.', block_actions: [] },
  triggers: { 'scheduled.every_month': monthly },
};
const stored = async (client: Client) =>
  (await client.get(base)).find(({ key }: { key: string }) => key === 'bills_agent').user_settings;

test('settings are stored whole, and a refused save changes nothing', async (t) => {
  const server = await start(t, { template });
  const owner = await signInAs(server, 'rental@example.com');
  const saved = await owner.post(`${base}/bills_agent/set-user-settings`, settings);
  assert.deepEqual(saved.user_settings, settings);

  const off = { ...settings, enabled: false };
  const withoutCard = await signUp(server);
  for (const [client, agent, sent, status] of [
    [owner, 'secret_agent', off, 404],
    [owner, 'bills_agent', { ...off, triggers: { 'scheduled.every_day': monthly } }, 422],
    [owner, 'bills_agent', { ...off, global: { instructions: '', block_actions: ['book_job'] } }, 422],
    [await signInAs(server, 'rental.manager@example.com'), 'bills_agent', off, 403],
    [withoutCard, 'bills_agent', settings, 402],
  ] as const) {
    assert.equal((await client.send('POST', `${base}/${agent}/set-user-settings`, sent)).status, status);
  }
  assert.deepEqual(await stored(owner), settings);
  assert.equal((await stored(withoutCard)).enabled, false);
  await withoutCard.post(`${base}/bills_agent/set-user-settings`, off);
});

test("an agent's activity list shows only what this agent did, and a group manager sees none of other properties", async (t) => {
  const server = await start(t, { template });
  const owner = await signInAs(server, 'rental@example.com');
  const { id: account } = await owner.get('api/v1/customer/me');
  agentActs(server, account, { agent: 'schedule_agent', text: 'Moved a job.' });
  agentActs(server, account, { agent: 'bills_agent', text: 'Paid a bill.' });
  const path = `${base}/schedule_agent/activities?page=1&per_page=2`;
  const texts = (await owner.get(path)).map(({ text }: { text: string }) => text);
  assert.deepEqual(texts, ['Moved a job.', 'Looked at the coming week and found nothing to change.']);
  assert.deepEqual(await (await signInAs(server, 'rental.manager@example.com')).get(path), []);
});
