/*
 * Maps the paths of the pros' pages to functions that import them, so a page's code is loaded only
 * once its function is called.
 */
import { page } from '~/core/navigation/page-route';

/**
 * Other code navigates by these literal paths: `ProSettingsPage` goes to `my-pros` and fills
 * `my-pro/:proId` as, say, `my-pro/7`. Rename them together. `add-pro` and `get-started-add-pro`
 * share one page, but only the second sets a title and guards here.
 */
export const prosRoutes = [
  page('job-request-workflows', () => import('./job-request-workflows/job-request-workflows-page'), {
    title: 'Pro Search Agent',
  }),
  page('pro-search-agent', () => import('./pro-search-agent/pro-search-agent-page')),
  page('my-pros', () => import('./my-pros/my-pros-page'), { title: 'Pros' }),
  page('pro-settings', () => import('./pro-settings/pro-settings-page'), { cantGoBack: false }),
  page('my-pro/:proId', () => import('./my-pro/my-pro-page')),
  page('edit-pro/:proId', () => import('./edit-pro/edit-pro-page')),
  page('vesk-find-new-pro', () => import('./find-new-pro/find-new-pro-page'), { title: 'VESK Find New Pro' }),
  page('add-pro', () => import('./add-pro/add-pro-page')),
  page('get-started-add-pro', () => import('./add-pro/add-pro-page'), {
    title: 'Add Pro',
    guards: ['MenuCloseGuard', 'AuthGuard'],
  }),
  page('pro-added', () => import('./pro-added/pro-added-page')),
  page('vendor-compliance', () => import('./vendor-compliance/vendor-compliance-page')),
  page('my-pro-settings', () => import('./my-pro-settings/my-pro-settings-page')),
  page('pro-properties', () => import('./pro-properties/pro-properties-page'), { guards: ['AuthGuard'] }),
];
