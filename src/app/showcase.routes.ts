import { page, placeholder } from '~/core/navigation/page-route';

export const showcaseRoutes = [
  placeholder('demo'),
  page('native-bridge-test', () => import('./device-self-test/device-self-test-page'), {
    guards: ['MenuCloseGuard'],
  }),
  page('component-showcase', () => import('./component-showcase/component-showcase-page'), {
    guards: ['MenuCloseGuard'],
  }),
];
