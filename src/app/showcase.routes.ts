import { page } from '~/core/navigation/page-route';

export const showcaseRoutes = [
  page('demo', () => import('./components-demo/components-demo-page')),
  page('native-bridge-test', () => import('./device-self-test/device-self-test-page'), {
    guards: ['MenuCloseGuard'],
  }),
  page('component-showcase', () => import('./component-showcase/component-showcase-page'), {
    guards: ['MenuCloseGuard'],
  }),
];
