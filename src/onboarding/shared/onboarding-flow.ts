import type { AGENTS } from '~/ai/shared/agents';
import type { UserGoal, UserGoalStep } from './user-goal';

/** Names one piece of setup. */
export type OnboardingFlow =
  | 'addPros'
  | 'addRecurringMaintenance'
  | 'billsAgent'
  | 'checklistAgent'
  | 'enableAutomaticBooking'
  | 'enableGuestSmartNumber'
  | 'inventoryAutomation'
  | 'issuesAgent'
  | 'messageAgent'
  | 'messageAutomation'
  | 'notifyProsOfChange'
  | 'restockingAgent'
  | 'scheduleAgent'
  | 'selectAccessNotes'
  | 'selectFindNewPros'
  | 'selectIntegration'
  | 'selectMaintenance'
  | 'toDos'
  | 'upsellsAgent'
  // No step waits for these.
  | 'addInspections'
  | 'automateWorkflows'
  | 'bills'
  | 'createConciergeRules'
  | 'customizeServiceNames'
  | 'upsell';

export interface StepData {
  /** Finishes the step. */
  flow: OnboardingFlow;
  /** The route path that the step links to. */
  page: string;
  tag?: string;
  /** The step is done by switching this agent on. */
  agent?: keyof typeof AGENTS;
}

// By the exact titles that the back end gives the steps.
const STEPS = new Map<string, StepData>([
  ['Integrate', { flow: 'selectIntegration', page: 'integrations/all', tag: 'Recommended' }],
  ['Automatic scheduling settings', { flow: 'enableAutomaticBooking', page: 'automations/summary' }],
  ['Add access notes', { flow: 'selectAccessNotes', page: 'overview' }],
  ['Add pros', { flow: 'addPros', page: 'my-pros' }],
  ['Set up find new pros', { flow: 'selectFindNewPros', page: 'automations/summary' }],
  ['Set up scheduling agent', { flow: 'scheduleAgent', page: 'schedule', agent: 'schedule_agent' }],
  ['Add inventory', { flow: 'inventoryAutomation', page: 'inventory' }],
  ['Set up restocking agent', { flow: 'restockingAgent', page: 'inventory', agent: 'restocking_agent' }],
  ['Set up triage agent', { flow: 'issuesAgent', page: 'maintenance', agent: 'issues_agent' }],
  ['Set up billing agent', { flow: 'billsAgent', page: 'bills', agent: 'bills_agent' }],
  ['Set up upsell agent', { flow: 'upsellsAgent', page: 'upsells', agent: 'upsells_agent' }],
  ['Create checklists', { flow: 'toDos', page: 'checklists' }],
  ['Set up checklist agent', { flow: 'checklistAgent', page: 'checklists', agent: 'job_quality_agent' }],
  ['Set up messaging agent', { flow: 'messageAgent', page: 'messages', agent: 'messages_agent' }],
  ['Add smart number (recommended)', { flow: 'enableGuestSmartNumber', page: 'messages' }],
  ['Automate Messages', { flow: 'messageAutomation', page: 'messages' }],
  ['Add assets', { flow: 'selectMaintenance', page: 'assets' }],
  ['Notify pros of change', { flow: 'notifyProsOfChange', page: 'overview' }],
  ['Add recurring maintenance', { flow: 'addRecurringMaintenance', page: 'recurring-maintenance' }],
]);

export function getStepData(title: string): StepData | undefined {
  return STEPS.get(title);
}

/** Of the step that this condition names. */
export function findStepData(isIt: (step: StepData) => boolean): StepData | undefined {
  return [...STEPS.values()].find(isIt);
}

export function stepsOfFlow(goals: readonly UserGoal[], flow: string): UserGoalStep[] {
  return goals
    .flatMap((goal) => goal.user_goal_steps)
    .filter(({ title }) => getStepData(title)?.flow === flow);
}

/** Whether a step of this flow is done. Without goals none is. */
export function isStepDone(goals: readonly UserGoal[], flow: string): boolean {
  return stepsOfFlow(goals, flow).some(({ state }) => state === 'done');
}

/** An account without goals has no step left to do. */
export function checkIfDidFinishToDosOnboarding(goals: readonly UserGoal[]): boolean {
  return !goals.length || isStepDone(goals, 'toDos');
}
