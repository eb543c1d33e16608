import { type StepPage, STEP_PAGES } from '../onboarding.routes';

/** Names a page that does a piece of setup, and usually the flow that it finishes. */
export type StepName = keyof typeof STEP_PAGES;

export function isStepName(flow: string | undefined): flow is StepName {
  return flow !== undefined && Object.hasOwn(STEP_PAGES, flow);
}

export function stepAddress(step: StepName): string {
  return `onboarding/${step}`;
}

/** Whether there is nothing to do in this flow for an account without properties. */
export function needsProperty(flow: string): boolean {
  const page: StepPage | undefined = isStepName(flow) ? STEP_PAGES[flow] : undefined;
  // The schedule has an introduction, but no page here.
  return flow === 'schedule' || !!page?.needsProperty;
}
