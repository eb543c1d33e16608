import { page, placeholder } from '~/core/navigation/page-route';

export const bookingPagesRoutes = [
  placeholder('confirm-request'),
  placeholder('job-request-bids'),
  placeholder('browse-pros'),
  page('select-residential-booking-test', () => import('./select-booking-test/select-booking-test-page'), {
    title: 'Select Booking Test',
    guards: ['MenuOpenGuard'],
  }),
  page('book-job', () => import('./book-job/book-job-page'), {
    guards: ['MenuCloseGuard', 'GuestAccountGuard'],
  }),
  page('book', () => import('./book/book-page'), { guards: ['MenuCloseGuard', 'GuestAccountGuard'] }),
  page('book/:variant', () => import('./book/book-page'), {
    guards: ['MenuCloseGuard', 'GuestAccountGuard'],
  }),
  placeholder('book-or-request'),
  page('job-backup-times', () => import('./job-backup-times/job-backup-times-page')),
  page('request-substitute/:jobId', () => import('./request-substitute/request-substitute-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  placeholder('plans'),
  page('request-job', () => import('./request-job/request-job-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  placeholder('book-with-pro'),
  placeholder('reschedule-cancel'),
  placeholder('select-property', { guards: ['AuthGuard'] }),
];
