import { page } from '~/core/navigation/page-route';

const pastJobs = () => import('./past-jobs/past-jobs-page');

export const jobHistoryRoutes = [
  page('past-jobs', pastJobs, { title: 'Job History' }),
  page('more/past-jobs', pastJobs, { title: 'Job History', cantGoBack: true }),
  page('share-job', () => import('./share-job/share-job-page')),
  page('past-job/:cleaningId', () => import('./past-job/past-job-page'), { title: 'Job History' }),
  page('edit-tip/:cleaningId/:homekeeperJobId', () => import('./edit-tip/edit-tip-page'), {
    title: 'New Tip',
    guards: ['MenuOpenGuard'],
  }),
  page('past-private-job/:cleaningId', () => import('./past-private-job/past-private-job-page')),
  page('mark-job-complete', () => import('./mark-job-complete/mark-job-complete-page')),
  page('past-shared-job/:uuid', () => import('./past-shared-job/past-shared-job-page'), { guards: [] }),
  page('input-to-dos', () => import('./input-to-dos/input-to-dos-page'), {
    title: 'Input Checklists',
    guards: ['AuthGuard'],
  }),
];
