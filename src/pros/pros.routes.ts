import { page, placeholder } from '~/core/navigation/page-route';

export const prosRoutes = [
  placeholder('job-request-workflows', { title: 'Pro Search Agent' }),
  placeholder('pro-search-agent'),
  placeholder('my-pros', { title: 'Pros' }),
  placeholder('pro-settings', { cantGoBack: false }),
  placeholder('my-pro/:proId'),
  page('edit-pro/:proId', () => import('./edit-pro/edit-pro-page')),
  placeholder('vesk-find-new-pro', { title: 'VESK Find New Pro' }),
  page('add-pro', () => import('./add-pro/add-pro-page')),
  page('get-started-add-pro', () => import('./add-pro/add-pro-page'), {
    title: 'Add Pro',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('pro-added', () => import('./pro-added/pro-added-page')),
  placeholder('vendor-compliance'),
  placeholder('my-pro-settings'),
  placeholder('pro-properties', { guards: ['AuthGuard'] }),
];
