import { placeholder } from '~/core/navigation/page-route';

export const bookingServicesRoutes = [
  placeholder('more-times-modal', { title: 'Select Times', guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('confirm-booking', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('request-pro', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('confirm-booking-payment', { guards: ['MenuCloseGuard'] }),
  placeholder('select-category', { guards: ['MenuOpenGuard'] }),
];
