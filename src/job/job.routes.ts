import { placeholder } from '~/core/navigation/page-route';

export const jobRoutes = [
  placeholder('assign-pro'),
  placeholder('booking-note'),
  placeholder('love-it/:jobId/:hkJobId'),
  placeholder('needs-work-what-happened/:cleaningId/:hkJobId', { title: 'Needs Work' }),
  placeholder('needs-work-more-info/:cleaningId/:hkJobId', { title: 'Needs Work' }),
  placeholder('contact-pro'),
  placeholder('pro-did-not-show-up'),
  placeholder('notification-details'),
  placeholder('job/:addressId/:jobId'),
  placeholder('job'),
  placeholder('why-add-private-pros', { title: 'Why Add Private Pros?' }),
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
