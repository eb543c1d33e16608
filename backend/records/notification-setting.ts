import { kind, type Store } from '../store.ts';

const quiet = ['email', 'push_notification'];
const all = [...quiet, 'text_message'];

/** What an account can be notified of, and on which channels. */
export const notificationTypes = [
  { notification_type_id: 1, title: 'Message Received', available_channels: all },
  { notification_type_id: 2, title: 'Job Booked', available_channels: all },
  { notification_type_id: 3, title: 'Job Reminder', available_channels: all },
  { notification_type_id: 4, title: 'Job Cancelled', available_channels: all },
  { notification_type_id: 5, title: 'Job Completed', available_channels: all },
  { notification_type_id: 6, title: 'Bill Received', available_channels: quiet },
  { notification_type_id: 7, title: 'Proposal Received', available_channels: quiet },
  { notification_type_id: 8, title: 'Dispute Updated', available_channels: quiet },
  { notification_type_id: 9, title: 'Sync Failed', available_channels: ['email'] },
] as const;

type NotificationType = (typeof notificationTypes)[number];

export interface AllowedTimes {
  /** 0 is Monday. */
  week_day: number;
  channel: string;
  /** Times such as "09:00-17:00". Null means the whole day, an empty list no time on this day. */
  ranges: string[] | null;
}

/** An account's settings for one type of notification. */
export interface NotificationSetting {
  account_id: number;
  notification_type_id: number;
  channels: string[];
  allowed_time_ranges: AllowedTimes[];
}

export const notificationSettings = kind<NotificationSetting>(
  'notification-setting',
  ({ account_id, notification_type_id }) => `${account_id}/${notification_type_id}`,
);

/** The channels that are on for a type. By default all except texts. */
export const activeChannels = (store: Store, account: number, type: NotificationType): string[] =>
  store.find(notificationSettings, `${account}/${type.notification_type_id}`)?.channels ??
  type.available_channels.filter((channel) => quiet.includes(channel));

/** Whether the account wants mails of this type: `isMailed(store, account, 'Bill Received')`. */
export const isMailed = (store: Store, account: number, title: NotificationType['title']): boolean =>
  notificationTypes.some(
    (type) => type.title === title && activeChannels(store, account, type).includes('email'),
  );
