import { page } from '~/core/navigation/page-route';

export const bookingServicesRoutes = [
  page('more-times-modal', () => import('./more-times/more-times-modal-component'), {
    title: 'Select Times',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('confirm-booking', () => import('./confirm/confirm-booking-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('request-pro', () => import('./request-pro/request-pro-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('confirm-booking-payment', () => import('./confirm/confirm-booking-payment-page'), {
    guards: ['MenuCloseGuard'],
  }),
  page('select-category', () => import('./select-category/select-category-page'), {
    guards: ['MenuOpenGuard'],
  }),
];
