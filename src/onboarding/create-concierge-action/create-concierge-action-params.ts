import type { OnboardingFlow, StepName } from '../shared/onboarding-flow';

/** The parts of the setup that the concierge can take over. */
export type ConciergeActionFlow = Extract<
  OnboardingFlow,
  | 'addPros'
  | 'inventoryAutomation'
  | 'selectAccessNotes'
  | 'selectFindNewPros'
  | 'selectMaintenance'
  | 'toDos'
>;

/**
 * The parameters of the page that gives a part of the setup to the concierge:
 *
 *     await this.host.open('createConciergeAction', { flow: 'addPros' } satisfies CreateConciergeActionParams);
 */
export interface CreateConciergeActionParams {
  flow: ConciergeActionFlow;
  /** The step from which the page was opened, if it has unsaved input. */
  unfinished?: StepName;
}
