import type { Type } from '@angular/core';
import type { PageFinder } from '~/core/navigation/page-finder';
import { type StepName, isStepName, stepAddress } from '../shared/onboarding-flow';
import { GOALS_PAGE } from '../shared/steps/step-host';
import { FLOWS, type Flow, type ModalFlow, isModalFlow } from './modal-flows';

/** The last two are not flows: they are opened from one. */
export type ModalPage = StepName | ModalFlow | 'popularList' | 'restocking';

/** Loads the page's code. Null when there is nothing to show. */
export async function loadModalPage(page: ModalPage, pages: PageFinder): Promise<Type<unknown> | null> {
  if (page === 'popularList') {
    const file = await import('../popular-list/popular-list-modal-onboarding-component');
    return file.PopularListModalOnboardingComponent;
  }
  if (page === 'goals') return pages.loadPage(GOALS_PAGE);
  // The list of items. Outside the modal it is the whole page of this step.
  if (page === 'restocking') return pages.loadPage(stepAddress('inventoryAutomation'));
  const flow: Flow | null = isModalFlow(page) ? FLOWS[page] : null;
  if (flow?.load) return flow.load();
  return isStepName(page) ? pages.loadPage(stepAddress(page)) : null;
}
