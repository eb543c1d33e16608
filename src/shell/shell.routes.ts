import { page } from '~/core/navigation/page-route';

export const shellRoutes = [
  page('reload', () => import('./reload/reload-page'), { title: '', guards: ['MenuOpenGuard'] }),
  page('confirm-page', () => import('./confirm/confirm-component'), { title: 'Confirm' }),
  page('success', () => import('./success/success-page')),
  page('success-no-auth', () => import('./success/success-page'), {
    title: 'Success',
    guards: ['MenuCloseGuard'],
  }),
];
