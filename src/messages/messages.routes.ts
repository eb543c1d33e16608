import { page, placeholder } from '~/core/navigation/page-route';

export const messagesRoutes = [
  placeholder('add-number'),
  placeholder('messages'),
  page('notification-settings', () => import('./notifications/notification-settings-page')),
  page('notification-center', () => import('./notifications/notification-center-page'), {
    title: 'Notifications',
  }),
  placeholder('message-thread'),
  placeholder('new-message'),
  placeholder('smart-messages', { guards: ['AuthGuard'] }),
];
