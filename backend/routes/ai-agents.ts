/*
 * Shows the AI agents with an account's own settings, saves those settings and lists what an agent
 * has done. The agents themselves are a fixed list shared by all accounts; showAgent joins an
 * entry of it with the settings stored for the account. Saving checks triggers and actions against
 * what the agent allows before anything is written.
 */
import { z } from 'zod';
import type { AgentActivity, AgentSettings } from '../../src/ai/agent-settings.ts';
import { body, fail, text, type App } from '../http.ts';
import { noCard } from '../money/charging.ts';
import { agentActivities, agents, agentSettings, type Agent } from '../records/agent.ts';
import { paymentMethods } from '../records/payment-method.ts';
import { sendList } from '../resource.ts';
import { signedIn, signedInAsAdmin, type Session } from '../session.ts';

const base = '/api/v1/customer/ai-agents';

const instructions = z.object({ instructions: text, block_actions: z.array(z.string()) });
/**
 * Triggers are a record with free keys, because which ones exist depends on the agent. The schema
 * can't know that, so the route compares the keys with the agent's own list.
 */
const userSettings = z.object({
  enabled: z.boolean(),
  global: instructions,
  triggers: z.record(
    z.string(),
    instructions.extend({
      enabled: z.boolean().nullable(),
      input_values: z.record(z.string(), z.union([text, z.number()])).optional(),
    }),
  ),
});

export default function (app: App): void {
  app.get(base, (c) => {
    const session = signedIn(c);
    return c.json(agents.map((agent) => showAgent(agent, session)));
  });

  app.post(`${base}/:key/set-user-settings`, async (c) => {
    const session = signedInAsAdmin(c);
    const { store, account } = session;
    const agent = agentOf(c.req.param('key'));
    const settings = await body(c, userSettings);

    // Blocked actions may stand in the global part or in any trigger. They are gathered in one
    // list and checked together.
    const blocked = [settings.global, ...Object.values(settings.triggers)].flatMap((s) => s.block_actions);
    if (!areAmong(Object.keys(settings.triggers), agent.allowed_triggers))
      fail(422, 'This agent has no such trigger.');
    if (!areAmong(blocked, agent.allowed_actions)) fail(422, 'This agent has no such action.');
    // Compares with the stored state, so it has to run before the settings are put. An agent that
    // is already on can be saved again without a payment method; only the step from off to on asks
    // for one.
    const switchesOn = settings.enabled && !showAgent(agent, session).user_settings.enabled;
    if (switchesOn && !session.list(paymentMethods).length) noCard();

    // The parsed settings hold just enabled, global and triggers, so spreading them last can't
    // replace the account or the agent.
    store.put(agentSettings, account.id, { account_id: account.id, agent: agent.key, ...settings });
    return c.json(showAgent(agent, session));
  });

  app.get(`${base}/:key/activities`, (c) => {
    const session = signedIn(c);
    const { key } = agentOf(c.req.param('key'));
    const activities = session.list(agentActivities).filter(({ agent }) => agent === key);
    // The newest activity comes first. Those with the same time are ordered by id, the higher one
    // first.
    return sendList(c, session, activities, {
      view: ({ text, created_at }): AgentActivity => ({ text, created_at }),
      order: (a, b) => b.created_at.localeCompare(a.created_at) || b.id - a.id,
    });
  });
}

const agentOf = (key: string): Agent =>
  agents.find((agent) => agent.key === key) ?? fail(404, 'This agent does not exist.');

/**
 * An empty list passes, so settings without triggers or blocked actions are accepted.
 */
const areAmong = (keys: string[], allowed: { key: string }[]): boolean =>
  keys.every((key) => allowed.some((entry) => entry.key === key));

/**
 * An account that has never saved settings for this agent gets the defaults: switched off, without
 * instructions and without triggers.
 */
function showAgent(agent: Agent, { store, account }: Session) {
  const {
    enabled = false,
    global = { instructions: '', block_actions: [] },
    triggers = {},
  } = store.find(agentSettings, `${account.id}:${agent.key}`) ?? {};
  return { ...agent, user_settings: { enabled, global, triggers } } satisfies AgentSettings;
}
