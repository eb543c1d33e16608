import { page, placeholder } from '~/core/navigation/page-route';

export const showcaseRoutes = [
  placeholder('demo'),
  placeholder('native-bridge-test', { guards: ['MenuCloseGuard'] }),
  page('component-showcase', () => import('./component-showcase/component-showcase-page'), {
    guards: ['MenuCloseGuard'],
  }),
];
