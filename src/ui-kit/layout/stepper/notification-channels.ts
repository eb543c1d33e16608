import type {
  NotificationChannel,
  WaterfallNotificationHistory,
} from '~/models/waterfall-notification-history';

const CHANNELS: { channel: NotificationChannel; delivered: string; sent: string; failed: string }[] = [
  { channel: 'app', delivered: 'sent', sent: 'Notified in app', failed: 'In-app notifications not set up' },
  { channel: 'sms', delivered: 'queued', sent: 'Notified via sms', failed: 'Failed to notify via sms' },
  { channel: 'email', delivered: 'OK', sent: 'Notified via email', failed: 'Failed to notify via email' },
];

/** The channels by which a pro was to be notified, each with its outcome. */
export function channelsOf(history: WaterfallNotificationHistory) {
  return CHANNELS.flatMap(({ channel, delivered, sent, failed }) => {
    const notification = history.notifications?.[channel];
    if (!notification) return [];
    const isDelivered = notification.status === delivered;
    return [{ channel, isDelivered, text: isDelivered ? sent : failed }];
  });
}
