export type NotificationChannel = 'app' | 'sms' | 'email';

/** An email has a subject and an HTML body, a text message only a message, and a notice in the app also a title. */
export interface NotificationContent {
  subject?: string;
  body?: string;
  title?: string;
  message?: string;
}

/** How a pro was notified of a job request. */
export interface WaterfallNotificationHistory {
  homekeeper?: { first_name: string } | null;
  decline_reason?: string | null;
  notifications?: Partial<
    Record<NotificationChannel, { status: string; content?: NotificationContent }>
  > | null;
  /** The channel whose details are to be shown. */
  notification_type?: NotificationChannel;
}
