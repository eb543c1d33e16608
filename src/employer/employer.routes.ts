import { page, type PageOptions } from '~/core/navigation/page-route';

const getStarted = () => import('./tour/employer-get-started-page');
const integrations = () => import('./tour/employer-integrations-page');
const compliance = () => import('./tour/employer-compliance-page');

/** The options of pages that show only fixed texts. */
const forEverybody = (title: string): PageOptions => ({
  title,
  guards: ['MenuOpenGuard'],
  isEmployerPortal: true,
});

export const employerRoutes = [
  page('employer-dashboard/employer-dashboard', () => import('./dashboard/employer-dashboard-page'), {
    title: 'Overview',
    isEmployerPortal: true,
  }),
  page('employer-campaign/employer-campaign', () => import('./campaigns/employer-campaign-page'), {
    title: 'Campaign',
    isEmployerPortal: true,
  }),
  page('employer-add-employee', () => import('./employee-form/employer-add-employee-page'), {
    title: 'Add Employee',
    isEmployerPortal: true,
  }),
  page('employer-edit-employee', () => import('./employee/employer-edit-employee-page'), {
    title: 'Edit Employee',
  }),
  page(
    'employer-edit-employee-details',
    () => import('./employee-form/employer-edit-employee-details-page'),
    {
      title: 'Edit Employee',
    },
  ),
  page('employer-add-employee-credit', () => import('./employee-credit/employer-add-employee-credit-page'), {
    title: 'Add Credit',
  }),
  page('employer-add-credit', () => import('./company-credit/employer-add-credit-page'), {
    title: 'Add Credit',
  }),
  page('employer-settings', () => import('./settings/employer-settings-page'), { title: 'settings' }),

  page('employer-get-started/employer-get-started', getStarted, forEverybody('Get Started')),
  page('employer-integrations/employer-integrations', integrations, forEverybody('Integrations')),
  page('employer-compliance/employer-compliance', compliance, forEverybody('Compliance')),

  // The sample portal.
  page('employer-get-started', getStarted, forEverybody('Get Started')),
  page('employer-integrations', integrations, forEverybody('Integrations')),
  page('employer-employees', () => import('./tour/employer-employees-page'), forEverybody('Employees')),
  page('employer-campaign', () => import('./tour/employer-campaign-lite-page'), forEverybody('Campaign')),
  page('employer-compliance', compliance, forEverybody('Compliance')),
];
