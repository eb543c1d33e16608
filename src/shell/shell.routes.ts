import { placeholder } from '~/core/navigation/page-route';

export const shellRoutes = [
  placeholder('confirm-page', { title: 'Confirm' }),
  placeholder('success'),
  placeholder('success-no-auth', { title: 'Success', guards: ['MenuCloseGuard'] }),
  placeholder('booking-success'),
  placeholder('booking/:bookingId', { guards: ['BookingRedirectGuard'] }),
];
