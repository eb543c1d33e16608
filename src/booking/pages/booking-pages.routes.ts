import { page, placeholder } from '~/core/navigation/page-route';

export const bookingPagesRoutes = [
  placeholder('confirm-request'),
  placeholder('job-request-bids'),
  placeholder('browse-pros'),
  placeholder('select-residential-booking-test', { title: 'Select Booking Test', guards: ['MenuOpenGuard'] }),
  placeholder('book-job', { guards: ['MenuCloseGuard', 'GuestAccountGuard'] }),
  page('book', () => import('./book/book-page'), { guards: ['MenuCloseGuard', 'GuestAccountGuard'] }),
  page('book/:variant', () => import('./book/book-page'), {
    title: 'Book',
    guards: ['MenuCloseGuard', 'GuestAccountGuard'],
  }),
  placeholder('book-or-request'),
  placeholder('job-backup-times'),
  placeholder('request-substitute/:jobId', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('plans'),
  placeholder('request-job', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('book-with-pro'),
  placeholder('reschedule-cancel'),
  placeholder('select-property', { guards: ['AuthGuard'] }),
];
