import { titleCase } from '~/core/format/title-case';
import { truncateText } from '~/core/format/truncate-text';
import type { Webhook } from './webhook';

export interface NotificationChannel {
  name: string;
  webhook_id: number;
  /** The event's key at this webhook: events with the same display name may have different keys. */
  key: string;
}

/** An event, and the channels that get it. */
export interface NotificationSetting {
  display_name: string;
  key: string;
  channels: NotificationChannel[];
}

export interface Naming {
  /** Whether to write "Slack: hooks.example.com/T1" instead of "Slack". True by default. */
  withAddress?: boolean;
}

/** The active webhooks by event, in the order in which the events first appear. */
export function buildNotificationSettingsArray(
  webhooks: readonly Webhook[],
  naming: Naming = {},
): NotificationSetting[] {
  const settings = new Map<string, NotificationSetting>();
  for (const { id, state, channel, webhook_url, events } of webhooks) {
    if (state !== 'active') continue;
    const name = buildChannelName(channel, webhook_url, naming);
    for (const { key, display_name } of events) {
      const setting = settings.get(display_name) ?? { display_name, key, channels: [] };
      setting.channels.push({ name, webhook_id: id, key });
      settings.set(display_name, setting);
    }
  }
  return [...settings.values()];
}

export function buildChannelName(
  channel: string,
  address: string,
  { withAddress = true }: Naming = {},
): string {
  if (!withAddress) return titleCase(channel);
  const short = ['https://', 'https:', 'www.'].reduce(
    (text, marker) => text.split(marker).at(-1) ?? text,
    address,
  );
  return `${titleCase(channel)}: ${short}`;
}

const LONGEST_NAME = 37;

export const shortChannelName = ({ name }: NotificationChannel): string => truncateText(name, LONGEST_NAME);
