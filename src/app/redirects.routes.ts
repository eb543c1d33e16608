import { page } from '~/core/navigation/page-route';

export const redirectRoutes = [
  page('booking-success', () => import('./redirects/booking-success-page')),
  page('booking/:bookingId', () => import('./redirects/booking-redirect-component'), {
    guards: ['BookingRedirectGuard'],
  }),
];
