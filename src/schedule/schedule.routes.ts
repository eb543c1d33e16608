import { page } from '~/core/navigation/page-route';

export const scheduleRoutes = [
  page('reservations-of-day', () => import('./day/reservations-of-day-page')),
  page('summary-of-day', () => import('./day/summary-of-day-page')),
  page('schedule', () => import('./schedule-page/schedule-page')),
  page('schedule-list', () => import('./schedule-list/schedule-list-page'), { title: 'Schedule' }),
  page('edit-plan', () => import('./edit-plan/edit-plan-page')),
  page('request-pro-counter', () => import('./pro-request/request-pro-counter-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('reservation', () => import('./reservation/reservation-page')),
  page('call-pro', () => import('./call-pro/call-pro-page')),
  page('pending-pro-request', () => import('./pro-request/pending-pro-request-page'), {
    title: 'Pro Request',
    guards: ['AuthGuard'],
  }),
];
