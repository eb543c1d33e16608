import { placeholder } from '~/core/navigation/page-route';

export const jobHistoryRoutes = [
  placeholder('past-jobs', { title: 'Job History' }),
  placeholder('more/past-jobs', { title: 'Job History', cantGoBack: true }),
  placeholder('share-job'),
  placeholder('past-job/:cleaningId', { title: 'Job History' }),
  placeholder('edit-tip/:cleaningId/:homekeeperJobId', { title: 'New Tip', guards: ['MenuOpenGuard'] }),
  placeholder('past-private-job/:cleaningId'),
  placeholder('mark-job-complete'),
  placeholder('past-shared-job/:uuid', { guards: [] }),
  placeholder('input-to-dos', { title: 'Input Checklists', guards: ['AuthGuard'] }),
];
