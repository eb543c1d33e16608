import { Component } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** Two ways to the first assets: a list that the concierge enters, or the usual assets. */
@Component({
  selector: 'app-select-maintenance-option-onboarding',
  imports: [ChoiceCardComponent, StepFrameComponent, TranslatePipe],
  template: `
    <app-step-frame step="selectMaintenance" title="Add Assets">
      <vesk-choice-card
        image="assets/img/csv.svg"
        [name]="'Upload Your Items' | translate"
        (chosen)="goToCreateConciergeAction()"
      >
        {{ 'Already have a list? Upload it.' | translate }}
      </vesk-choice-card>
      <vesk-choice-card
        image="assets/img/integrate.svg"
        [name]="'Start With Popular Items' | translate"
        (chosen)="goToUploadInventoryList()"
      >
        {{ 'Start with the most popular items and add more as needed.' | translate }}
      </vesk-choice-card>
    </app-step-frame>
  `,
})
export class SelectMaintenanceOptionOnboardingComponent {
  private readonly host = stepHost();

  protected goToCreateConciergeAction(): Promise<void> {
    return this.host.open('createConciergeAction', { flow: 'selectMaintenance' });
  }

  protected goToUploadInventoryList(): Promise<void> {
    return this.host.open('addMaintenanceItems');
  }
}
