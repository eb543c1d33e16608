import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { AddIntegrationFormComponent } from '~/integrations/shared/add-integration/add-integration-form-component';
import type { AddIntegrationParams } from '~/integrations/shared/add-integration/add-integration-params';
import { leaveWhen } from '~/shell/panel/leave-when';
import { StepFrameComponent } from '../shared/steps/step-frame-component';

/** Connects the chosen integration. The form marks the step as done. Parameters: `AddIntegrationParams`. */
@Component({
  selector: 'app-add-direct-integration-onboarding',
  imports: [AddIntegrationFormComponent, StepFrameComponent],
  template: `
    <app-step-frame step="addDirectIntegration" title="Add Integration">
      @if (entry) {
        <vesk-add-integration-form [entry]="entry" />
      }
    </app-step-frame>
  `,
})
export class AddDirectIntegrationOnboardingComponent {
  protected readonly entry =
    inject(PageParams).get<AddIntegrationParams['reservationSrcType']>('reservationSrcType');

  constructor() {
    leaveWhen(() => !this.entry, 'integrations/all');
  }
}
