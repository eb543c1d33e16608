import { Component, signal } from '@angular/core';
import { ItemCreation } from '~/concierge/shared/requests/item-creation';
import { CONCIERGE_TASK } from '~/concierge/shared/tickets';
import { Steps } from '~/core/data/steps';
import { FormDirective } from '~/core/forms/form-directive';
import { pressAction } from '~/core/util/press-action';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';
import { AnswerCardComponent } from '../steps/answer-card-component';

/** Asks how to inspect jobs. The concierge sets this up. */
@Component({
  selector: 'app-add-inspections-onboarding',
  imports: [
    AnswerCardComponent,
    ButtonComponent,
    ErrorMessageComponent,
    FormDirective,
    StepFrameComponent,
    TextComponent,
  ],
  template: `
    <app-step-frame title="Inspections">
      <form class="fields" veskForm [alsoChanged]="!!selected()">
        <vesk-text header="How do you want to perform inspections?" />
        @for (type of types; track type) {
          <app-answer-card
            [name]="type"
            [isSelected]="type === selected()"
            (choose)="selected.set(type === selected() ? null : type)"
          />
        }
        @if (submitted() && !selected()) {
          <vesk-error-message text="Please select an option." />
        }
        <vesk-button class="primary full-width" text="Save Inspection Settings" [action]="save" />
      </form>
    </app-step-frame>
  `,
})
export class AddInspectionsOnboardingComponent {
  private readonly host = stepHost();
  private readonly creation = new ItemCreation();
  private readonly steps = new Steps();

  protected readonly types = ['In-Person Inspection', 'Virtual Inspection', 'No Inspection'];
  protected readonly selected = signal<string | null>(null);
  protected readonly submitted = signal(false);

  protected readonly save = pressAction(async () => {
    this.submitted.set(true);
    const body = this.selected();
    if (!body) return;
    await this.steps.runFor('task', body, () =>
      this.creation.send({
        type: CONCIERGE_TASK,
        // Not translated: the concierge reads it.
        data: { subject: 'Inspection Settings', body, emails: [], attachments: [] },
      }),
    );
    await this.host.finish('addInspections', 'Inspection settings saved');
  });
}
