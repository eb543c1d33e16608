import { page, placeholder } from '~/core/navigation/page-route';

export const automationsRoutes = [
  placeholder('add-automation', { title: 'Add Workflow' }),
  placeholder('automatic-booking', { title: 'Auto-Schedule' }),
  placeholder('automations/automatic-booking', { title: 'Auto-Schedule' }),
  placeholder('automatic-booking-property', { title: 'Auto-Schedule' }),
  placeholder('automatic-booking-property/:addressId', { title: 'Auto-Schedule' }),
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
