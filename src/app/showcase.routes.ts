import { placeholder } from '~/core/navigation/page-route';

export const showcaseRoutes = [
  placeholder('demo'),
  placeholder('native-bridge-test', { guards: ['MenuCloseGuard'] }),
  placeholder('component-showcase', { guards: ['MenuCloseGuard'] }),
];
