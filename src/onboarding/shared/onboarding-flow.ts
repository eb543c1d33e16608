import { type Step, STEPS } from '../onboarding.routes';
import type { UserGoal, UserGoalStep } from './user-goal';

type Steps = typeof STEPS;

/** Names a part of the setup. The last three belong to no goal, and only the modal has a page for them. */
export type OnboardingFlow = keyof Steps | 'addInspections' | 'customizeServiceNames' | 'upsell';

/** Names a step with a page of its own. */
export type StepName = {
  [Name in keyof Steps]: Steps[Name] extends { load: unknown } ? Name : never;
}[keyof Steps];

const steps = Object.entries<Step>(STEPS).map(([flow, step]) => ({
  ...step,
  flow: flow as keyof Steps,
}));

/** The step with this title in a goal, if there is one. */
export function getStepData(title: string) {
  return steps.find(({ goalStep }) => goalStep === title);
}

/** The flow that is done once this agent is switched on. Some agents have none. */
export function getOnboardingFlowName(agentKey: string): OnboardingFlow | undefined {
  return steps.find(({ agent }) => agent === agentKey)?.flow;
}

export function isStepName(flow: string | undefined): flow is StepName {
  return steps.some((step) => step.flow === flow && step.load);
}

export function stepAddress(step: StepName): string {
  return `onboarding/${step}`;
}

/** Whether this flow is no use without a property. */
export function needsProperty(flow: string): boolean {
  return steps.some((step) => step.flow === flow && step.needsProperty);
}

export function stepsOfFlow(goals: readonly UserGoal[], flow: string): UserGoalStep[] {
  return goals
    .flatMap((goal) => goal.user_goal_steps)
    .filter(({ title }) => getStepData(title)?.flow === flow);
}

/** Whether a step of this flow is done. False without goals. */
export function isStepDone(goals: readonly UserGoal[], flow: string): boolean {
  return stepsOfFlow(goals, flow).some(({ state }) => state === 'done');
}
