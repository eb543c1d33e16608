/** When one channel may be used on one day. */
export interface AllowedTimeRanges {
  /** 0 is Monday. */
  week_day: number;
  channel: string;
  /** Such as "09:00-17:00". Empty: not on this day. Sent as null for the whole day. */
  ranges: string[] | null;
}

/** How the account wants to be told of one type of notification. */
export interface NotificationTypeSetting {
  notification_type_id: number;
  title: string;
  available_channels: string[];
  active_channels: string[];
  possible_settings: string[];
  allowed_time_ranges: AllowedTimeRanges[] | null;
}

/** It replaces the whole setting of its type. */
export interface NotificationSettingUpdate {
  notification_type_id: number;
  settings: { channels: string[]; allowed_time_ranges: AllowedTimeRanges[] };
}
