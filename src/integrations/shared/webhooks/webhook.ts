export type WebhookChannel = 'webhook' | 'slack';

export interface WebhookEventType {
  key: string;
  display_name: string;
  description?: string;
}

/** An address to which the back end sends the account's events of the chosen types. */
export interface Webhook {
  id: number;
  webhook_url: string;
  description: string;
  channel: WebhookChannel;
  state: 'active' | 'inactive';
  events: WebhookEventType[];
  /** The group that the webhook serves. Without it: all groups. */
  customer_account_team?: { id: number; name: string } | null;
}

export interface WebhookFields extends Pick<Webhook, 'webhook_url' | 'description' | 'channel'> {
  /** The keys of the event types. */
  events: string[];
}

export interface NewWebhook extends WebhookFields {
  account_team_id?: number;
}

/** What was sent to the endpoint, and its answer. Each is JSON, or a text with JSON. */
export interface WebhookTestResult {
  request: unknown;
  response: unknown;
}

/** A delivery of an event. */
export interface WebhookAttempt extends WebhookTestResult {
  id: number;
  created_at: string;
  status: 'succeeded' | 'failed';
}
