import type { NotificationSettingUpdate, NotificationTypeSetting } from '../notification-type-setting';

/** Times such as "09:00"; "" while not chosen. */
export interface Span {
  start_time: string;
  end_time: string;
}

export interface DayEntry {
  checked: boolean;
  /** Empty for the whole day. */
  spans: Span[];
}

export interface ChannelEntry {
  /** As the back end spells the channel. */
  channel: string;
  name: string;
  checked: boolean;
  /** Monday first. */
  days: DayEntry[];
}

/** The setting of one type of notification, as it is edited. */
export interface TypeEntry {
  id: number;
  title: string;
  channels: ChannelEntry[];
}

const readable = (name: string) => name.replace(/[_.]/g, ' ');

export const isComplete = ({ start_time, end_time }: Span): boolean => !!start_time && !!end_time;

export function typeEntry(setting: NotificationTypeSetting): TypeEntry {
  return {
    id: setting.notification_type_id,
    title: readable(setting.title),
    channels: setting.available_channels.map((channel) => {
      const checked = setting.active_channels.includes(channel);
      const days = Array.from({ length: 7 }, (_, day) => {
        const stored = setting.allowed_time_ranges?.find(
          (allowed) => allowed.week_day === day && allowed.channel === channel,
        );
        // A whole day is sent as null, so only an empty list means "not on this day".
        return { checked: checked && stored?.ranges?.length !== 0, spans: stored?.ranges?.map(spanOf) ?? [] };
      });
      return { channel, name: readable(channel), checked, days };
    }),
  };
}

function spanOf(range: string): Span {
  const [start_time = '', end_time = ''] = range.split('-');
  return { start_time, end_time };
}

/** Also switches all days, which keep their spans. */
export function toggleChannel(channel: ChannelEntry, checked: boolean): ChannelEntry {
  return { ...channel, checked, days: channel.days.map((day) => ({ ...day, checked })) };
}

/** Changes a day. The channel is on while any day is. */
export function changeDay(channel: ChannelEntry, position: number, change: Partial<DayEntry>): ChannelEntry {
  const days = channel.days.map((day, index) => (index === position ? { ...day, ...change } : day));
  return {
    ...channel,
    days,
    checked: 'checked' in change ? days.some((day) => day.checked) : channel.checked,
  };
}

/** Changes the start, and empties an end that no longer lies after it. */
export function withStart({ end_time }: Span, start_time: string): Span {
  return { start_time, end_time: end_time > start_time ? end_time : '' };
}

export function buildSettingsUpdatePayload({ id, channels }: TypeEntry): NotificationSettingUpdate {
  const active = channels.filter(({ checked }) => checked);
  return {
    notification_type_id: id,
    settings: {
      channels: active.map(({ channel }) => channel),
      allowed_time_ranges: active.flatMap(({ channel, days }) =>
        days.map((day, week_day) => ({ week_day, ranges: rangesOf(day), channel })),
      ),
    },
  };
}

function rangesOf({ checked, spans }: DayEntry): string[] | null {
  if (!checked) return [];
  const ranges = spans.filter(isComplete).map(({ start_time, end_time }) => `${start_time}-${end_time}`);
  return ranges.length ? ranges : null;
}
