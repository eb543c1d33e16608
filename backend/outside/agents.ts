import { now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { agentActivities, type AgentActivity } from '../records/agent.ts';
import type { Stored } from '../store.ts';

/** Writes into an agent's log what the agent would have done. No agent runs here. */
export function agentActs(
  { store }: BackEnd,
  account: number,
  deed: Pick<AgentActivity, 'agent' | 'text'> & Partial<AgentActivity>,
): Stored<AgentActivity> {
  return store.create(agentActivities, account, {
    address_id: null,
    created_at: now(),
    ...deed,
  });
}
