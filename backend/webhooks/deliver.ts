import { DateTime } from 'luxon';
import { postTo } from '../outside/webhook-receivers.ts';
import {
  eventTypes,
  webhookAttempts,
  type EventKey,
  type Webhook,
  type WebhookAttempt,
} from '../records/webhook.ts';
import type { Store, Stored } from '../store.ts';

export interface Announcement {
  event_type: EventKey;
  created_at: string;
  data: object;
}

/** Attempts from before this time are deleted. */
export const attemptsKeptSince = (): string => DateTime.utc().minus({ days: 15 }).toISO();

/** Posts an event to one webhook, and records the result. */
export function deliver(
  store: Store,
  account: number,
  { id, channel, webhook_url }: Stored<Webhook>,
  event: Announcement,
): Stored<WebhookAttempt> {
  // Slack only shows the text of a post.
  const body = channel === 'slack' ? { text: eventTypes[event.event_type].join(': '), ...event } : event;
  return store.transaction(() => {
    const since = attemptsKeptSince();
    for (const old of store.between(webhookAttempts, account, 'date', ['', since])) {
      if (old.created_at < since) store.remove(webhookAttempts, account, old.id);
    }
    const response = postTo(store, webhook_url, body);
    return store.create(webhookAttempts, account, {
      customer_webhook_id: id,
      date: event.created_at.slice(0, 10),
      created_at: event.created_at,
      status: 'error' in response ? 'failed' : 'succeeded',
      request: { method: 'POST', url: webhook_url, body },
      response,
    });
  });
}
