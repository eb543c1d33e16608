import { page, placeholder } from '~/core/navigation/page-route';

export const shellRoutes = [
  page('reload', () => import('./reload/reload-page'), { title: '', guards: ['MenuOpenGuard'] }),
  placeholder('confirm-page', { title: 'Confirm' }),
  placeholder('success'),
  placeholder('success-no-auth', { title: 'Success', guards: ['MenuCloseGuard'] }),
  placeholder('booking-success'),
  placeholder('booking/:bookingId', { guards: ['BookingRedirectGuard'] }),
];
