import type { Type } from '@angular/core';
import type { PageFinder } from '~/core/navigation/page-finder';
import { type StepName, isStepName, stepAddress } from '../shared/onboarding-flow';
import { GOALS_PAGE } from '../shared/steps/step-host';
import { FLOWS, type Flow, type ModalFlow, isModalFlow } from './modal-flows';

/** The pages of the modal. The last two are not flows: a flow opens them. */
export type ModalPage = StepName | ModalFlow | 'popularList' | 'restocking';

/** Loads the page's code. Null if there is nothing to show. */
export async function loadModalPage(page: ModalPage, pages: PageFinder): Promise<Type<unknown> | null> {
  if (page === 'popularList') {
    const file = await import('../popular-list/popular-list-modal-onboarding-component');
    return file.PopularListModalOnboardingComponent;
  }
  if (page === 'goals') return pages.loadPage(GOALS_PAGE);
  // The list of items. Outside the modal, the step consists only of this.
  if (page === 'restocking') return pages.loadPage(stepAddress('inventoryAutomation'));
  const flow: Flow | null = isModalFlow(page) ? FLOWS[page] : null;
  if (flow?.load) return flow.load();
  return isStepName(page) ? pages.loadPage(stepAddress(page)) : null;
}
