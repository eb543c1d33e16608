import type { OnboardingFlow } from './onboarding-flow';

/** What the agent page is opened with. */
export interface AgentParams {
  /** The agent's key. */
  flow: string;
  /** The title of the page. */
  pageName: string;
}

/** The flows that are finished by switching an agent on. */
const AGENT_FLOWS = new Map<OnboardingFlow, AgentParams>([
  ['scheduleAgent', { flow: 'schedule_agent', pageName: 'Schedule Agent' }],
  ['restockingAgent', { flow: 'restocking_agent', pageName: 'Restock Agent' }],
  ['checklistAgent', { flow: 'job_quality_agent', pageName: 'Job Quality Agent' }],
  ['messageAgent', { flow: 'messages_agent', pageName: 'Message Agent' }],
  ['upsellsAgent', { flow: 'upsells_agent', pageName: 'Upsell Agent' }],
  ['billsAgent', { flow: 'bills_agent', pageName: 'Bill Agent' }],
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
