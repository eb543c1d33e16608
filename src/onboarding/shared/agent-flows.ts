import { agentParams, type AgentParams } from '~/ai/shared/agents';
import type { OnboardingFlow } from './onboarding-flow';

/** The flows that are finished by switching an agent on. */
const AGENT_FLOWS = new Map<OnboardingFlow, AgentParams>([
  ['scheduleAgent', agentParams('schedule_agent')],
  ['restockingAgent', agentParams('restocking_agent')],
  ['issuesAgent', agentParams('issues_agent')],
  ['checklistAgent', agentParams('job_quality_agent')],
  ['messageAgent', agentParams('messages_agent')],
  ['upsellsAgent', agentParams('upsells_agent')],
  ['billsAgent', agentParams('bills_agent')],
]);

export function isAgentFlow(flow: OnboardingFlow): boolean {
  return AGENT_FLOWS.has(flow);
}

export function getAgentParams(flow: OnboardingFlow): AgentParams | undefined {
  return AGENT_FLOWS.get(flow);
}

/** The flow that switching this agent on finishes; some agents have none. */
export function getOnboardingFlowName(agentKey: string): OnboardingFlow | undefined {
  return [...AGENT_FLOWS].find(([, params]) => params.flow === agentKey)?.[0];
}
