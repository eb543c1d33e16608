import { Component, input } from '@angular/core';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { EventChoiceComponent } from './event-choice-component';
import type { WebhookForm } from './webhook-form';

/** The fields for adding and for editing an endpoint. */
@Component({
  selector: 'app-webhook-fields',
  imports: [EventChoiceComponent, InputComponent, RadioButtonComponent],
  template: `
    <vesk-input
      label="Endpoint URL"
      inputMode="url"
      autoComplete="off"
      [errorMessage]="urlMessage()"
      [form]="form().fields.webhook_url"
    />
    <vesk-input label="Description" [form]="form().fields.description" />
    <vesk-radio-button label="Webhook channel:" [items]="channels" [form]="form().fields.channel" />
    <app-event-choice
      label="Events to listen to:"
      lackMessage="Please select events to listen to."
      [form]="form()"
    />
  `,
  host: { class: 'fields' },
})
export class WebhookFieldsComponent {
  readonly form = input.required<WebhookForm>();
  /** The message for an empty address. */
  readonly urlMessage = input.required<string>();

  protected readonly channels = [
    { value: 'webhook', viewValue: 'Standard Webhook' },
    { value: 'slack', viewValue: 'Slack' },
  ];
}
