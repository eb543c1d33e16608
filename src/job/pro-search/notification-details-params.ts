import type { NotificationChannel } from '~/models/waterfall-notification-history';

export interface NotificationDetailsParams {
  /** The id of a `WaterfallNotificationHistory`. */
  notificationId: number;
  notificationType: NotificationChannel;
}
