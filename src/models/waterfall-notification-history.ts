export type NotificationChannel = 'app' | 'sms' | 'email';

/** How a pro was told of a job request. */
export interface WaterfallNotificationHistory {
  notifications?: Partial<Record<NotificationChannel, { status: string }>> | null;
  /** The channel whose details are to be shown. */
  notification_type?: NotificationChannel;
}
