import { inject, type Type } from '@angular/core';
import type { Route, Routes } from '@angular/router';
import { accountRoutes } from '~/account/account.routes';
import { aiRoutes } from '~/ai/ai.routes';
import { automationsRoutes } from '~/automations/automations.routes';
import { billsRoutes } from '~/bills/bills.routes';
import { bookingPagesRoutes } from '~/booking/pages/booking-pages.routes';
import { bookingServicesRoutes } from '~/booking/services/booking-services.routes';
import { checklistsRoutes } from '~/checklists/checklists.routes';
import { conciergeRoutes } from '~/concierge/concierge.routes';
import type { PageRoute } from '~/core/navigation/page-route';
import { TranslationService } from '~/core/translation/translation-service';
import { employerRoutes } from '~/employer/employer.routes';
import { integrationsRoutes } from '~/integrations/integrations.routes';
import { inventoryRoutes } from '~/inventory/inventory.routes';
import { jobHistoryRoutes } from '~/job-history/job-history.routes';
import { jobRoutes } from '~/job/job.routes';
import { maintenanceRoutes } from '~/maintenance/maintenance.routes';
import { messagesRoutes } from '~/messages/messages.routes';
import { onboardingRoutes } from '~/onboarding/onboarding.routes';
import { overviewRoutes } from '~/overview/overview.routes';
import { paymentsRoutes } from '~/payments/payments.routes';
import { propertiesRoutes } from '~/properties/properties.routes';
import { prosRoutes } from '~/pros/pros.routes';
import { scheduleRoutes } from '~/schedule/schedule.routes';
import { shellRoutes } from '~/shell/shell.routes';
import { isOverview } from '~/shell/side-menu/menu-items';
import { usersRoutes } from '~/users/users.routes';
import { authRoutes } from '~/auth/auth.routes';
import { canActivate } from './route-guards';
import { redirectRoutes } from './redirects.routes';
import { showcaseRoutes } from './showcase.routes';

/** Every page, by its folder. */
export const PAGE_ROUTES: PageRoute[] = [
  ...showcaseRoutes,
  ...redirectRoutes,
  ...shellRoutes,
  ...authRoutes,
  ...propertiesRoutes,
  ...bookingServicesRoutes,
  ...bookingPagesRoutes,
  ...scheduleRoutes,
  ...jobRoutes,
  ...prosRoutes,
  ...checklistsRoutes,
  ...jobHistoryRoutes,
  ...paymentsRoutes,
  ...billsRoutes,
  ...messagesRoutes,
  ...integrationsRoutes,
  ...automationsRoutes,
  ...conciergeRoutes,
  ...aiRoutes,
  ...inventoryRoutes,
  ...maintenanceRoutes,
  ...overviewRoutes,
  ...usersRoutes,
  ...accountRoutes,
  ...onboardingRoutes,
  ...employerRoutes,
];

/** Fixed paths come before those with parameters: "integrations/add-custom-field" is not a type of integration. */
export const APP_ROUTES: Routes = PAGE_ROUTES.toSorted(
  (a, b) => Number(a.path.includes(':')) - Number(b.path.includes(':')),
).map(toRoute);

/** Old addresses that people may still have in their bookmarks. */
export const LEGACY_REDIRECTS: Routes = Object.entries({
  'manage-addresses': 'overview',
  'no-plan': 'overview',
  'my-cleanings': 'overview',
  home: 'overview',
  account: 'overview',
  'homekeeper-options': 'overview',
  homekeeper: 'overview',
  'update-payment-info': 'payment-methods',
}).map(([path, redirectTo]) => ({ path, redirectTo, pathMatch: 'full' }));

function toRoute(page: PageRoute): Route {
  const { path, data, loadComponent } = page;
  return {
    path,
    pathMatch: 'full',
    canActivate: canActivate(page),
    runGuardsAndResolvers: 'always',
    data,
    ...(loadComponent
      ? { loadComponent: isOverview(`/${path}`) ? loadComponent : () => withItsTexts(loadComponent()) }
      : { children: [] }),
  };
}

/** Loads a page with the texts of all pages. The first screen, the Overview, has its texts from the start. */
async function withItsTexts(page: Promise<Type<unknown>>): Promise<Type<unknown>> {
  const [component] = await Promise.all([page, inject(TranslationService).addPages()]);
  return component;
}
