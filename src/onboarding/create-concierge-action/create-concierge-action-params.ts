import type { OnboardingFlow, StepName } from '../shared/onboarding-flow';

/** The setup that the concierge can take over. */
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
 * What the page that hands a piece of setup to the concierge is opened with:
 *
 *     await this.host.open('createConciergeAction', { flow: 'addPros' } satisfies CreateConciergeActionParams);
 */
export interface CreateConciergeActionParams {
  flow: ConciergeActionFlow;
  /** The step that it was opened from, if something is entered there and not saved yet. */
  unfinished?: StepName;
}
