import { placeholder } from '~/core/navigation/page-route';

export const maintenanceRoutes = [
  placeholder('log-issue', { title: 'Log Issues', guards: ['MenuOpenGuard'] }),
  placeholder('maintenance/:addressId'),
  placeholder('maintenance'),
  placeholder('maintenance/:addressId/:taskId'),
  placeholder('archived-maintenance/:addressId/:taskId', { title: 'Maintenance' }),
  placeholder('recurring-maintenance/:addressId/:taskId', { title: 'Maintenance' }),
  placeholder('task', { title: 'task', guards: ['MenuOpenGuard'] }),
  placeholder('suggestion'),
  placeholder('recurring-task', { guards: ['MenuOpenGuard'] }),
  placeholder('recurring-maintenance'),
  placeholder('archived-maintenance'),
];
