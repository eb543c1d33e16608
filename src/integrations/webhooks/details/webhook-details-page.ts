import { TitleCasePipe } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { Question } from '~/shell/confirm/question';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { BadgeComponent } from '~/ui-kit/layout/badge/badge-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WebhooksService } from '../../shared/webhooks/webhooks-service';
import { webhookOfPage } from '../webhook-of-page';
import { WebhookSummaryComponent } from '../webhook-summary-component';
import { WebhookTrials } from '../webhook-trials';

/** Shows an endpoint with its actions and recent deliveries. Parameter: `webhookId`. */
@Component({
  selector: 'app-webhook-details-page',
  imports: [
    AlertComponent,
    BadgeComponent,
    CardButtonComponent,
    CardComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    TextComponent,
    TitleCasePipe,
    TranslatePipe,
    WebhookSummaryComponent,
  ],
  templateUrl: './webhook-details-page.html',
})
export class WebhookDetailsPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly webhooks = inject(WebhooksService);
  private readonly confirmService = inject(ConfirmService);
  protected readonly trials = inject(WebhookTrials);

  protected readonly stored = webhookOfPage();
  protected readonly attempts = query(() =>
    this.stored.webhook() ? this.webhooks.attempts(this.stored.id) : null,
  );
  protected readonly isTesting = signal(false);
  private readonly isAsking = signal(false);

  constructor() {
    // After a deletion on this page, `ask` opens the list.
    leaveWhen(() => this.stored.isGone() && !this.isAsking(), 'webhooks');
  }

  protected async runTestWebhook(): Promise<void> {
    if (this.isTesting()) return;
    this.isTesting.set(true);
    await this.trials.test(this.stored.id).finally(() => this.isTesting.set(false));
  }

  protected goToEditWebhookPage(): Promise<void> {
    return this.panel.navigateTo('edit-webhook', { webhookId: this.stored.id });
  }

  protected confirmWebhookDeletion(): Promise<void> {
    return this.ask({
      title: 'Delete Webhook?',
      body: 'Are you sure you want to delete this webhook?',
      confirmText: 'Delete Webhook',
      isDestructive: true,
      confirmAction: () => this.webhooks.deleteWebhook(this.stored.id),
    });
  }

  protected confirmWebhookActivation(): Promise<void> {
    return this.ask({
      title: 'Activate Webhook?',
      body: 'Are you sure you want to activate this webhook?',
      confirmText: 'Activate Webhook',
      confirmAction: () => this.webhooks.activateWebhook(this.stored.id),
    });
  }

  protected confirmWebhookDeactivation(): Promise<void> {
    return this.ask({
      title: 'Inactivate Webhook?',
      body: 'Are you sure you want to inactivate this webhook?',
      confirmText: 'Disable Webhook',
      confirmAction: () => this.webhooks.inactivateWebhook(this.stored.id),
    });
  }

  private async ask(question: Question): Promise<void> {
    this.isAsking.set(true);
    const isDone = await this.confirmService.confirm({ ...question, backText: 'Go Back' });
    if (isDone) await this.panel.returnTo(this.params, 'webhooks');
    this.isAsking.set(false);
  }
}
