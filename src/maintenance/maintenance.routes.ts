import { page } from '~/core/navigation/page-route';

const board = () => import('./board/maintenance-page');
const archive = () => import('./archived-tasks/archived-tasks-page');
const plans = () => import('./recurring-tasks/recurring-tasks-page');

export const maintenanceRoutes = [
  page('log-issue', () => import('./log-issue/log-issue-page'), { title: 'Log Issues' }),
  page('maintenance/:addressId', board),
  page('maintenance', board),
  page('maintenance/:addressId/:taskId', board),
  page('archived-maintenance/:addressId/:taskId', archive, { title: 'Maintenance' }),
  page('recurring-maintenance/:addressId/:taskId', plans, { title: 'Maintenance' }),
  page('task', () => import('./task/task-page'), { title: 'task' }),
  page('suggestion', () => import('./suggestion/suggestion-page')),
  page('recurring-task', () => import('./recurring-task/recurring-task-page')),
  page('recurring-maintenance', plans),
  page('archived-maintenance', archive),
];
