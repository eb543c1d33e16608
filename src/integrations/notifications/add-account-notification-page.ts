import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormDirective } from '~/core/forms/form-directive';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { OutsideLinkComponent } from '~/schedule/shared/outside-link-component';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { EventChoiceComponent } from '../webhooks/event-choice-component';
import type { WebhookChannel } from '../shared/webhooks/webhook';
import { WebhookForm, groupChoice } from '../webhooks/webhook-form';
import { WebhookAddition } from '../webhooks/webhook-addition';

const CHANNELS = [
  { value: 'webhook', viewValue: 'Webhook', hint: 'Add a webhook to get notified in your application.' },
  { value: 'slack', viewValue: 'Slack', hint: 'Add a Slack webhook to get notified on Slack.' },
];

/**
 * Adds a channel for the account's notifications. The parameters `selectedChannel` and `cameFromTeamPageId` preselect
 * the channel and the group.
 */
@Component({
  selector: 'app-add-account-notification-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    EventChoiceComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    RadioButtonComponent,
    OutsideLinkComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './add-account-notification-page.html',
  styleUrl: './add-account-notification-page.scss',
})
export class AddAccountNotificationPage {
  private readonly params = inject(PageParams);
  private readonly addition = new WebhookAddition();

  protected readonly channels = CHANNELS;
  protected readonly form = new WebhookForm();
  protected readonly groups = groupChoice();
  private readonly chosen = toSignal(this.form.fields.channel.valueChanges);
  protected readonly channel = computed(() => CHANNELS.find(({ value }) => value === this.chosen()));

  protected readonly addWebhook = this.form.action((webhook) =>
    this.addition.add(webhook, 'account-notifications'),
  );

  constructor() {
    this.form.submission.fill({
      channel: this.params.get<WebhookChannel>('selectedChannel') ?? null,
      team: Number(this.params.get('cameFromTeamPageId')) || null,
    });
  }
}
