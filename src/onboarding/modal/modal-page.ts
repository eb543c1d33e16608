import type { Type } from '@angular/core';
import type { PageFinder } from '~/core/navigation/page-finder';
import { type StepName, isStepName, stepAddress } from '../shared/onboarding-flow';
import { GOALS_PAGE } from '../shared/steps/step-host';

/** The pages that stand in the modal alone. */
const OWN_PAGES = {
  // The way to the list of items, which has this name elsewhere.
  inventoryAutomation: async () =>
    (await import('../restocking-option/select-restocking-option-component')).SelectRestockingOptionComponent,
  popularList: async () =>
    (await import('../popular-list/popular-list-modal-onboarding-component'))
      .PopularListModalOnboardingComponent,
  upsell: async () =>
    (await import('../upsell/integrate-upsell-provider-component')).IntegrateUpsellProviderComponent,
  addInspections: async () =>
    (await import('../inspections/add-inspections-onboarding-component')).AddInspectionsOnboardingComponent,
  customizeServiceNames: async () =>
    (await import('../service-names/service-rename-onboarding-component')).ServiceRenameOnboardingComponent,
} satisfies Record<string, () => Promise<Type<unknown>>>;

/** The pages that have an address of another name. */
const ADDRESSES = { goals: GOALS_PAGE, restocking: stepAddress('inventoryAutomation') };

export type ModalPage = StepName | keyof typeof OWN_PAGES | keyof typeof ADDRESSES;

/** Brings the page's code. Null when it has nothing to show. */
export async function loadModalPage(page: string, pages: PageFinder): Promise<Type<unknown> | null> {
  const load = new Map<string, () => Promise<Type<unknown>>>(Object.entries(OWN_PAGES)).get(page);
  if (load) return load();
  const address = new Map(Object.entries(ADDRESSES)).get(page) ?? (isStepName(page) && stepAddress(page));
  return address ? pages.loadPage(address) : null;
}
