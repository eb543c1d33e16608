import { page, placeholder } from '~/core/navigation/page-route';

export const bookingServicesRoutes = [
  placeholder('more-times-modal', { title: 'Select Times', guards: ['MenuCloseGuard', 'AuthGuard'] }),
  page('confirm-booking', () => import('./confirm/confirm-booking-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  placeholder('request-pro', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  page('confirm-booking-payment', () => import('./confirm/confirm-booking-payment-page'), {
    guards: ['MenuCloseGuard'],
  }),
  placeholder('select-category', { guards: ['MenuOpenGuard'] }),
];
