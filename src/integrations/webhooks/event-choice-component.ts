import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import type { WebhookForm } from './webhook-form';

/** A check box for each type of event. */
@Component({
  selector: 'app-event-choice',
  imports: [CheckboxComponent, ErrorMessageComponent, TranslatePipe],
  template: `
    <div role="group" [attr.aria-label]="label() | translate">
      <p class="field-label-inline no-margin field-top-padding">{{ label() | translate }}</p>
      @for (event of form().eventTypes.data(); track event.key) {
        <vesk-checkbox
          [label]="event.display_name"
          [checked]="form().ticked().includes(event.key)"
          (checkedChange)="tick(event.key, $event)"
        />
      }
    </div>
    <vesk-error-message [text]="form().lackedEvents() ? lackMessage() : ''" />
  `,
})
export class EventChoiceComponent {
  readonly form = input.required<WebhookForm>();
  readonly label = input.required<string>();
  /** Shown if somebody tries to save without an event. */
  readonly lackMessage = input.required<string>();

  protected tick(key: string, isTicked: boolean | null | undefined): void {
    const { events } = this.form().fields;
    const others = events.value.filter((other) => other !== key);
    events.markAsDirty();
    events.setValue(isTicked ? [...others, key] : others);
  }
}
