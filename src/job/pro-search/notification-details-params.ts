import type { NotificationChannel } from '~/models/waterfall-notification-history';

export interface NotificationDetailsParams {
  /** Of a `WaterfallNotificationHistory`. */
  notificationId: number;
  notificationType: NotificationChannel;
}
