import { Component } from '@angular/core';
import { pressAction } from '~/core/util/press-action';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** Refers people to the concierge for help with their checklists. */
@Component({
  selector: 'app-popular-list-modal-onboarding',
  imports: [ButtonComponent, StepFrameComponent, TextComponent],
  template: `
    <app-step-frame title="Checklists">
      <vesk-text
        class="text-center"
        body="Please reach out to our concierge if you have any questions or to get help setting up checklists."
      />
      <vesk-button class="primary full-width" text="Get Started" [action]="save" />
    </app-step-frame>
  `,
})
export class PopularListModalOnboardingComponent {
  private readonly host = stepHost();

  protected readonly save = pressAction(() => this.host.finish('toDos'));
}
