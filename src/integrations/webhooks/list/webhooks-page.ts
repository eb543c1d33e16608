import { Component, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { OutsideLinkComponent } from '~/schedule/shared/outside-link-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WebhooksService } from '../../shared/webhooks/webhooks-service';
import { offersWebhooks } from '../webhook-form';
import { WebhookSummaryComponent } from '../webhook-summary-component';

/** The account's endpoints, active or not. */
@Component({
  selector: 'app-webhooks-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    LoadErrorComponent,
    OutsideLinkComponent,
    PageComponent,
    TranslatePipe,
    WebhookSummaryComponent,
  ],
  templateUrl: './webhooks-page.html',
})
export class WebhooksPage {
  private readonly service = inject(WebhooksService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly webhooks = query(() => this.service.webhooks);
  protected readonly offersAdding = offersWebhooks();
  protected readonly add = () => this.panel.navigateTo('add-webhook');

  protected goToWebhookDetails(webhookId: number): void {
    void this.panel.navigateTo('webhook-details', { webhookId });
  }
}
