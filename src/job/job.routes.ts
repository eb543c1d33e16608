import { page } from '~/core/navigation/page-route';

export const jobRoutes = [
  page('assign-pro', () => import('./assign-pro/assign-pro-page')),
  page('booking-note', () => import('./booking-note/booking-note-page')),
  page('love-it/:jobId/:hkJobId', () => import('./feedback/love-it-page')),
  page(
    'needs-work-what-happened/:cleaningId/:hkJobId',
    () => import('./feedback/needs-work-what-happened-page'),
    { title: 'Needs Work' },
  ),
  page('needs-work-more-info/:cleaningId/:hkJobId', () => import('./feedback/needs-work-more-info-page'), {
    title: 'Needs Work',
  }),
  page('contact-pro', () => import('./contact-pro/contact-pro-page')),
  page('pro-did-not-show-up', () => import('./no-show/pro-did-not-show-up-page')),
  page('notification-details', () => import('./pro-search/notification-details-page')),
  page('job/:addressId/:jobId', () => import('./job-page/job-page')),
  page('job', () => import('./job-page/job-page')),
  page('why-add-private-pros', () => import('./assign-pro/why-add-private-pros-page'), {
    title: 'Why Add Private Pros?',
  }),
  page('get-help', () => import('./help/get-help-page'), { title: 'Concierge' }),
  page('more/get-help', () => import('./help/get-help-page'), { title: 'Concierge', cantGoBack: true }),
  page('job-issue', () => import('./help/job-issue-page'), { title: 'Concierge' }),
  page('job-issue-detail', () => import('./help/job-issue-detail-page'), { title: 'Concierge' }),
  page('job-issue-negative-review', () => import('./help/job-issue-negative-review-page'), {
    title: 'Concierge',
  }),
  page('damage-claim', () => import('./help/damage-claim-page'), { guards: ['MenuCloseGuard', 'AuthGuard'] }),
  page('open-dispute', () => import('./disputes/open-dispute-page'), {
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('dispute-resolution/:disputeItemId', () => import('./disputes/dispute-resolution-page'), {
    title: 'Dispute',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
];
