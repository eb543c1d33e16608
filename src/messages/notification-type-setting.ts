/** When a channel may be used on a day of the week. */
export interface AllowedTimeRanges {
  /** 0 is Monday. */
  week_day: number;
  channel: string;
  /** "09:00-17:00". Empty if the channel may not be used on this day, null for the whole day. */
  ranges: string[] | null;
}

/** How the account wants to be told of one type of notification. */
export interface NotificationTypeSetting {
  notification_type_id: number;
  title: string;
  available_channels: readonly string[];
  active_channels: string[];
  possible_settings: string[];
  allowed_time_ranges: AllowedTimeRanges[] | null;
}

/** Replaces the whole setting of a type. */
export interface NotificationSettingUpdate {
  notification_type_id: number;
  settings: { channels: string[]; allowed_time_ranges: AllowedTimeRanges[] };
}
