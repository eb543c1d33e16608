import {
  buildNotificationSettingsArray,
  type NotificationSetting,
} from '../shared/webhooks/notification-settings';
import type { Webhook } from '../shared/webhooks/webhook';

export interface GroupNotifications {
  /** The group's name. Null for the webhooks that serve all groups. */
  name: string | null;
  notifications: NotificationSetting[];
}

/** The entry for all groups comes first, even if it is empty. Groups with the same name share an entry. */
export function notificationsByGroup(webhooks: readonly Webhook[]): GroupNotifications[] {
  const groups = new Map<string | null, Webhook[]>([[null, []]]);
  for (const webhook of webhooks) {
    const name = webhook.customer_account_team?.name ?? null;
    groups.set(name, [...(groups.get(name) ?? []), webhook]);
  }
  return [...groups].map(([name, own]) => ({ name, notifications: buildNotificationSettingsArray(own) }));
}
