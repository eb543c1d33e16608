import { page, placeholder } from '~/core/navigation/page-route';

export const jobRoutes = [
  page('assign-pro', () => import('./assign-pro/assign-pro-page')),
  page('booking-note', () => import('./booking-note/booking-note-page')),
  placeholder('love-it/:jobId/:hkJobId'),
  placeholder('needs-work-what-happened/:cleaningId/:hkJobId', { title: 'Needs Work' }),
  placeholder('needs-work-more-info/:cleaningId/:hkJobId', { title: 'Needs Work' }),
  placeholder('contact-pro'),
  placeholder('pro-did-not-show-up'),
  page('notification-details', () => import('./pro-search/notification-details-page')),
  page('job/:addressId/:jobId', () => import('./job-page/job-page')),
  page('job', () => import('./job-page/job-page')),
  page('why-add-private-pros', () => import('./assign-pro/why-add-private-pros-page'), {
    title: 'Why Add Private Pros?',
  }),
  placeholder('get-help', { title: 'Concierge' }),
  placeholder('more/get-help', { title: 'Concierge', cantGoBack: true }),
  placeholder('job-issue', { title: 'Concierge' }),
  placeholder('job-issue-detail', { title: 'Concierge' }),
  placeholder('job-issue-negative-review', { title: 'Concierge' }),
  placeholder('damage-claim', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('open-dispute', { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  placeholder('dispute-resolution/:disputeItemId', {
    title: 'Dispute',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
];
