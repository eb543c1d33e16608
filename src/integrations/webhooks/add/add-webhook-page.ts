import { Component } from '@angular/core';
import { FormDirective } from '~/core/forms/form-directive';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WebhookFieldsComponent } from '../webhook-fields-component';
import { WebhookForm, groupChoice } from '../webhook-form';
import { WebhookAddition } from '../webhook-addition';

/** Adds an endpoint and tests it. */
@Component({
  selector: 'app-add-webhook-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
    WebhookFieldsComponent,
  ],
  templateUrl: './add-webhook-page.html',
})
export class AddWebhookPage {
  private readonly addition = new WebhookAddition();

  protected readonly form = new WebhookForm();
  protected readonly groups = groupChoice();
  protected readonly addWebhook = this.form.action((webhook) =>
    this.addition.add(webhook, 'webhook-details'),
  );
}
