import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { NotificationChannel } from './notification-settings';
import type {
  NewWebhook,
  Webhook,
  WebhookAttempt,
  WebhookEventType,
  WebhookFields,
  WebhookTestResult,
} from './webhook';

/** Reads and changes the account's webhooks: standard ones and Slack addresses. */
@Injectable({ providedIn: 'root' })
export class WebhooksService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** All webhooks, active or not. */
  readonly webhooks: QuerySource<Webhook[]> = {
    key: ['webhooks', 'list'],
    fetch: () => this.http.get('api/v1/customer/webhooks'),
  };

  readonly eventTypes: QuerySource<WebhookEventType[]> = {
    key: ['webhooks', 'event-types'],
    fetch: () => this.http.get('api/v1/customer/webhooks/event-types'),
  };

  /** The deliveries of the past 15 days. Always read anew, since they happen without a write of ours. */
  attempts(id: number): QuerySource<WebhookAttempt[]> {
    return {
      key: ['webhooks', 'attempts', id],
      fetch: () => this.http.get(api`api/v1/customer/webhook-attempts?customer_webhook_id=${id}`),
      age: 0,
    };
  }

  addWebhook(webhook: NewWebhook): Promise<Webhook> {
    return this.written(this.http.post('api/v1/customer/webhooks', webhook));
  }

  async editWebhook(id: number, change: Partial<WebhookFields>): Promise<void> {
    await this.written(this.http.put(api`api/v1/customer/webhooks/${id}/update`, change));
  }

  /** Rejects if the endpoint did not accept the event. */
  testWebhook(id: number): Promise<WebhookTestResult> {
    return this.http.post(api`api/v1/customer/webhooks/${id}/test`, { event_type: 'booking.scheduled' });
  }

  async deleteWebhook(id: number): Promise<void> {
    await this.written(this.http.delete(api`api/v1/customer/webhooks/${id}`));
  }

  async inactivateWebhook(id: number): Promise<void> {
    await this.written(this.http.put(api`api/v1/customer/webhooks/${id}/inactivate`));
  }

  async activateWebhook(id: number): Promise<void> {
    await this.written(this.http.put(api`api/v1/customer/webhooks/${id}/activate`));
  }

  /** Removes an event from a channel. If the webhook has no event left, it is deleted. */
  async removeEvent({ webhook_id, key }: NotificationChannel): Promise<void> {
    // Reads the webhook anew, since its whole list of events is sent.
    const webhook = (await this.queries.fetch(this.webhooks, 0)).find(({ id }) => id === webhook_id);
    if (!webhook) return;
    const events = webhook.events.map((event) => event.key).filter((other) => other !== key);
    await (events.length ? this.editWebhook(webhook_id, { events }) : this.deleteWebhook(webhook_id));
  }

  private async written<T>(write: Promise<T>): Promise<T> {
    const answer = await write;
    await this.queries.refresh(this.webhooks.key);
    return answer;
  }
}
