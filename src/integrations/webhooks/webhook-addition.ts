import { inject } from '@angular/core';
import { SingleCreation } from '~/core/data/single-creation';
import { PageParams } from '~/core/navigation/page-params';
import type { NewWebhook } from '../shared/webhooks/webhook';
import { WebhooksService } from '../shared/webhooks/webhooks-service';
import { type AttemptPageParams, WebhookTrials } from './webhook-trials';

/** Creates a webhook once, tests it, and replaces the form by the result. Create the object where `inject()` works. */
export class WebhookAddition {
  private readonly form = inject(PageParams);
  private readonly trials = inject(WebhookTrials);
  private readonly webhooks = inject(WebhooksService);
  private readonly creation = new SingleCreation(this.webhooks.webhooks, ({ webhook_url, channel }) => [
    webhook_url,
    channel,
  ]);

  async add(webhook: NewWebhook, nextPage: AttemptPageParams['nextPage']): Promise<void> {
    const id = await this.creation.save([webhook.webhook_url, webhook.channel], {
      create: async () => (await this.webhooks.addWebhook(webhook)).id,
      update: async (id) => {
        const { webhook_url, description, channel, events } = webhook;
        await this.webhooks.editWebhook(id, { webhook_url, description, channel, events });
        return id;
      },
    });
    await this.trials.testNew(this.form, { webhookId: id, nextPage });
  }
}
