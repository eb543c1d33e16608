import { agentParams, type AgentParams } from '~/ai/shared/agents';
import { findStepData, type OnboardingFlow } from './onboarding-flow';

export function isAgentFlow(flow: OnboardingFlow): boolean {
  return getAgentParams(flow) !== undefined;
}

/** Of the agent whose switching on finishes the flow. */
export function getAgentParams(flow: OnboardingFlow): AgentParams | undefined {
  const agent = findStepData((step) => step.flow === flow)?.agent;
  return agent && agentParams(agent);
}

/** The flow that switching this agent on finishes; some agents have none. */
export function getOnboardingFlowName(agentKey: string): OnboardingFlow | undefined {
  return findStepData(({ agent }) => agent === agentKey)?.flow;
}
