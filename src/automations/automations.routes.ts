import { page } from '~/core/navigation/page-route';

export const automationsRoutes = [
  page('add-automation', () => import('./add-workflow/add-automation-page'), { title: 'Add Workflow' }),
  page('automatic-booking', () => import('./auto-schedule/automatic-booking-page'), {
    title: 'Auto-Schedule',
  }),
  page('automations/automatic-booking', () => import('./auto-schedule/automatic-booking-page'), {
    title: 'Auto-Schedule',
  }),
  page('automatic-booking-property', () => import('./auto-schedule/automatic-booking-property-page'), {
    title: 'Auto-Schedule',
  }),
  page(
    'automatic-booking-property/:addressId',
    () => import('./auto-schedule/automatic-booking-property-page'),
    { title: 'Auto-Schedule' },
  ),
  page('automations/workflows', () => import('./workflows/workflows-page')),
  page('automations/workflow/:workflowId', () => import('./workflow-page/workflow-page')),
  page('automations/workflow/:workflowId/edit', () => import('./edit-workflow/edit-workflow-page'), {
    title: 'Workflow',
  }),
  page('automations/workflow/:workflowId/start', () => import('./add-workflow/add-workflow-page'), {
    title: 'Workflow',
    admins: 'automations/workflows',
  }),
  page('automations/workflow-history', () => import('./history/workflow-history-page')),
  page('automations/workflow-history/workflow-run', () => import('./history/workflow-run-page')),
  page('automations/feature-request', () => import('./add-workflow/workflow-feature-request-page'), {
    title: 'Workflows',
  }),
  page('automations/summary', () => import('./summary/automations-summary-page'), { title: 'Automations' }),
];
