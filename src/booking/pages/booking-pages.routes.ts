import { page } from '~/core/navigation/page-route';

export const bookingPagesRoutes = [
  page('confirm-request', () => import('./bids/confirm-request-page')),
  page('job-request-bids', () => import('./bids/job-request-bids-page')),
  page('browse-pros', () => import('./browse-pros/browse-pros-page')),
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
  page('book-or-request', () => import('./book-or-request/book-or-request-page')),
  page('job-backup-times', () => import('./job-backup-times/job-backup-times-page')),
  page('request-substitute/:jobId', () => import('./request-substitute/request-substitute-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('plans', () => import('./plans/plans-page')),
  page('request-job', () => import('./request-job/request-job-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('book-with-pro', () => import('./book-with-pro/book-with-pro-page')),
  page('reschedule-cancel', () => import('./reschedule-cancel/reschedule-cancel-page')),
  page('select-property', () => import('./select-property/select-property-page'), { guards: ['AuthGuard'] }),
];
