import { page, placeholder } from '~/core/navigation/page-route';

export const scheduleRoutes = [
  placeholder('reservations-of-day'),
  placeholder('summary-of-day'),
  placeholder('schedule'),
  placeholder('schedule-list', { title: 'Schedule' }),
  placeholder('edit-plan'),
  page('request-pro-counter', () => import('./pro-request/request-pro-counter-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  placeholder('reservation'),
  placeholder('call-pro'),
  page('pending-pro-request', () => import('./pro-request/pending-pro-request-page'), {
    title: 'Pro Request',
    guards: ['AuthGuard'],
  }),
];
