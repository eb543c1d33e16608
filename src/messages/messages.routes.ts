import { placeholder } from '~/core/navigation/page-route';

export const messagesRoutes = [
  placeholder('add-number'),
  placeholder('messages'),
  placeholder('notification-settings'),
  placeholder('notification-center', { title: 'Notification Settings' }),
  placeholder('message-thread'),
  placeholder('new-message'),
  placeholder('smart-messages', { guards: ['AuthGuard'] }),
];
