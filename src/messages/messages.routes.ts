import { page } from '~/core/navigation/page-route';

export const messagesRoutes = [
  page('add-number', () => import('./smart-number/add-proxy-number-page')),
  page('messages', () => import('./inbox/messages-page')),
  page('notification-settings', () => import('./notifications/notification-settings-page')),
  page('notification-center', () => import('./notifications/notification-center-page'), {
    title: 'Notifications',
  }),
  page('message-thread', () => import('./thread-page/message-thread-page')),
  page('new-message', () => import('./new-message/new-message-page')),
  page('smart-messages', () => import('./smart-messages/smart-messages-page'), { guards: ['AuthGuard'] }),
];
