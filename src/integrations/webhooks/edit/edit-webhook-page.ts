import { Component, inject } from '@angular/core';
import { FormDirective } from '~/core/forms/form-directive';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WebhooksService } from '../../shared/webhooks/webhooks-service';
import { WebhookFieldsComponent } from '../webhook-fields-component';
import { WebhookForm } from '../webhook-form';
import { webhookOfPage } from '../webhook-of-page';

/** Changes an endpoint, but not its group. Parameter: `webhookId`. */
@Component({
  selector: 'app-edit-webhook-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    WebhookFieldsComponent,
  ],
  templateUrl: './edit-webhook-page.html',
})
export class EditWebhookPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly webhooks = inject(WebhooksService);
  private readonly util = inject(UtilService);

  protected readonly stored = webhookOfPage();
  protected readonly form = new WebhookForm(this.stored.webhook);

  protected readonly saveChanges = this.form.action(async (webhook) => {
    const changed = Object.entries(webhook).filter(([name]) => name in this.form.submission.changes());
    await this.webhooks.editWebhook(this.stored.id, Object.fromEntries(changed));
    this.util.showSuccess('Changes Saved');
    await this.panel.returnTo(this.params, 'webhooks');
  });

  constructor() {
    leaveWhen(this.stored.isGone, 'webhooks');
  }
}
