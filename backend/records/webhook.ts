import { kind, type Store } from '../store.ts';

/** The events in an account, each with its name and description. */
export const eventTypes = {
  'booking.requested': ['Job Requested', 'A job was offered to your pros.'],
  'booking.scheduled': ['Job Scheduled', 'A job has its time and its pro.'],
  'booking.accepted': ['Job Accepted', 'A pro took a job that was open.'],
  'booking.rescheduled': ['Job Rescheduled', 'A job was moved to another time.'],
  'booking.started': ['Job Started', 'A pro reported the start of a job.'],
  'booking.completed': ['Job Completed', 'A job was reported as done.'],
  'booking.cancelled': ['Job Cancelled', 'A job or a request was cancelled.'],
  'booking.pro_cancelled': ['Pro Cancelled', 'A pro called a job off or did not come.'],
  'reservation.created': ['Reservation Created', 'A stay was entered or synced.'],
  'reservation.updated': ['Reservation Updated', 'A stay has changed.'],
  'reservation.cancelled': ['Reservation Cancelled', 'A stay was cancelled or deleted.'],
  'task.created': ['Task Created', 'A maintenance task was reported.'],
  'task.updated': ['Task Updated', 'A maintenance task has changed.'],
  'message.received': ['Message Received', 'A message has arrived.'],
} as const;

export type EventKey = keyof typeof eventTypes;
export const eventKeys = Object.keys(eventTypes) as EventKey[];

/** An address that receives events of the account. */
export interface Webhook {
  webhook_url: string;
  description: string;
  channel: 'webhook' | 'slack';
  state: 'active' | 'inactive';
  events: EventKey[];
  /** The group to whose properties the webhook is limited. */
  account_team_id: number | null;
  /** The group manager who owns the webhook. If the manager is deleted, so is the webhook. */
  user_id?: number;
}

export const webhooks = kind<Webhook>('webhook');

/** An attempt to deliver an event to a webhook. */
export interface WebhookAttempt {
  customer_webhook_id: number;
  /** The day of `created_at`, for finding old attempts. */
  date: string;
  created_at: string;
  status: 'succeeded' | 'failed';
  request: object;
  response: { status_code: number; body: object } | { error: string };
}

export const webhookAttempts = kind<WebhookAttempt>('webhook-attempt');

export function removeWebhook(store: Store, account: number, id: number): void {
  store.transaction(() => {
    for (const attempt of store.list(webhookAttempts, account)) {
      if (attempt.customer_webhook_id === id) store.remove(webhookAttempts, account, attempt.id);
    }
    store.remove(webhooks, account, id);
  });
}
