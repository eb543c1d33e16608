import { STEP_PAGES } from '../onboarding.routes';

/** Names a page that does a piece of setup, and usually the flow that it finishes. */
export type StepName = keyof typeof STEP_PAGES;

export function isStepName(flow: string | undefined): flow is StepName {
  return flow !== undefined && Object.hasOwn(STEP_PAGES, flow);
}

export function stepAddress(step: StepName): string {
  return `onboarding/${step}`;
}

/** The flows in which there is nothing to do for an account without properties. */
const NEED_PROPERTY = [
  'toDos',
  'inventoryAutomation',
  'selectMaintenance',
  'addPros',
  'schedule',
  'selectAccessNotes',
  'enableAutomaticBooking',
];

export function needsProperty(flow: string): boolean {
  return NEED_PROPERTY.includes(flow);
}
