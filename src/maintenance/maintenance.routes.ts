import { page, placeholder } from '~/core/navigation/page-route';

export const maintenanceRoutes = [
  page('log-issue', () => import('./log-issue/log-issue-page'), { title: 'Log Issues' }),
  placeholder('maintenance/:addressId'),
  placeholder('maintenance'),
  placeholder('maintenance/:addressId/:taskId'),
  placeholder('archived-maintenance/:addressId/:taskId', { title: 'Maintenance' }),
  placeholder('recurring-maintenance/:addressId/:taskId', { title: 'Maintenance' }),
  page('task', () => import('./task/task-page'), { title: 'task' }),
  placeholder('suggestion'),
  page('recurring-task', () => import('./recurring-task/recurring-task-page')),
  placeholder('recurring-maintenance'),
  placeholder('archived-maintenance'),
];
