import { page, placeholder } from '~/core/navigation/page-route';

export const scheduleRoutes = [
  placeholder('reservations-of-day'),
  placeholder('summary-of-day'),
  page('schedule', () => import('./schedule-page/schedule-page')),
  placeholder('schedule-list', { title: 'Schedule' }),
  placeholder('edit-plan'),
  placeholder('request-pro-counter', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('reservation'),
  placeholder('call-pro'),
  placeholder('pending-pro-request', { title: 'Pro Request', guards: ['AuthGuard'] }),
];
