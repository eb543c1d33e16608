import type { App } from '../http.ts';
import { agents, agentSettings } from '../records/agent.ts';
import { signedIn } from '../session.ts';

export default function (app: App): void {
  app.get('/api/v1/customer/ai-agents', (c) => {
    const { store, account } = signedIn(c);
    return c.json(
      agents.map((agent) => {
        const settings = store.find(agentSettings, `${account.id}:${agent.key}`);
        const {
          enabled = false,
          global = { instructions: '', block_actions: [] },
          triggers = {},
        } = settings ?? {};
        return { ...agent, user_settings: { enabled, global, triggers } };
      }),
    );
  });
}
