import { page, placeholder } from '~/core/navigation/page-route';

export const automationsRoutes = [
  placeholder('add-automation', { title: 'Add Workflow' }),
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
  placeholder('automations/workflows'),
  placeholder('automations/workflow/:workflowId'),
  page('automations/workflow/:workflowId/edit', () => import('./edit-workflow/edit-workflow-page'), {
    title: 'Workflow',
  }),
  placeholder('automations/workflow/:workflowId/start', { title: 'Workflow' }),
  placeholder('automations/workflow-history'),
  placeholder('automations/workflow-history/workflow-run'),
  placeholder('automations/feature-request', { title: 'Workflows' }),
  placeholder('automations/summary', { title: 'Automations' }),
];
