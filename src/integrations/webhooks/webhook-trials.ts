import { Injectable, inject } from '@angular/core';
import { ApiError, errorMessage } from '~/core/http/api-error';
import type { PageParams, PageValues } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { WebhookAttempt, WebhookTestResult } from '../shared/webhooks/webhook';
import { WebhooksService } from '../shared/webhooks/webhooks-service';

export interface AttemptPageParams extends PageValues {
  webhookId: number;
  /** The id of the outcome in `WebhookTrials`. */
  outcomeId: string;
  customTitle: 'Webhook Added' | 'Attempt Details';
  nextPage: 'webhook-details' | 'account-notifications';
}

/** The result of a delivery or a test. */
export interface Outcome extends Partial<WebhookTestResult> {
  status: string;
  errorReturned: unknown;
}

/**
 * Tests webhooks, and shows how deliveries went. An outcome contains the endpoint's address, which is secret. So
 * outcomes stay in memory, and the page and the browser's history get only their ids.
 */
@Injectable({ providedIn: 'root' })
export class WebhookTrials {
  private readonly webhooks = inject(WebhooksService);
  private readonly panel = inject(RightSidePanelService);
  private readonly outcomes = new Map<string, Outcome>();

  /** Tests a new webhook, and replaces its form by the result. */
  async testNew(
    form: PageParams,
    { webhookId, nextPage }: Pick<AttemptPageParams, 'webhookId' | 'nextPage'>,
  ): Promise<void> {
    const values: AttemptPageParams = {
      webhookId,
      outcomeId: this.keep(await this.outcomeOfTest(webhookId)),
      customTitle: 'Webhook Added',
      nextPage,
    };
    await this.panel.replacePage(form, 'webhook-attempt', values);
  }

  async test(webhookId: number): Promise<void> {
    await this.show(webhookId, await this.outcomeOfTest(webhookId));
  }

  showAttempt(webhookId: number, attempt: WebhookAttempt): Promise<void> {
    return this.show(webhookId, { ...attempt, errorReturned: attempt });
  }

  outcome(id: string): Outcome | undefined {
    return this.outcomes.get(id);
  }

  private show(webhookId: number, outcome: Outcome): Promise<void> {
    const values: AttemptPageParams = {
      webhookId,
      outcomeId: this.keep(outcome),
      customTitle: 'Attempt Details',
      nextPage: 'webhook-details',
    };
    return this.panel.navigateTo('webhook-attempt', values);
  }

  private keep(outcome: Outcome): string {
    // The time makes ids unique over reloads: an old history entry must not name a new outcome.
    const id = `${Date.now()}-${this.outcomes.size}`;
    this.outcomes.set(id, outcome);
    return id;
  }

  private async outcomeOfTest(id: number): Promise<Outcome> {
    try {
      const result = await this.webhooks.testWebhook(id);
      return { ...result, status: 'succeeded', errorReturned: result };
    } catch (error) {
      const answer = error instanceof ApiError && { status: error.status, ...error.err };
      return { status: 'failed', errorReturned: { message: errorMessage(error), ...answer } };
    }
  }
}
