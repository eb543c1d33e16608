import { Component } from '@angular/core';
import { StepFrameComponent } from '../steps/step-frame-component';
import { stepHost } from '../steps/step-host';
import { WayCardComponent } from '../steps/way-card-component';

/** Two ways to the first assets: a list that the concierge enters, or the usual ones. */
@Component({
  selector: 'app-select-maintenance-option-onboarding',
  imports: [StepFrameComponent, WayCardComponent],
  template: `
    <app-step-frame step="selectMaintenance" title="Add Assets">
      <app-way-card
        icon="assets/img/csv.svg"
        header="Upload Your Items"
        helper="Already have a list? Upload it."
        (action)="goToCreateConciergeAction()"
      />
      <app-way-card
        icon="assets/img/integrate.svg"
        header="Start With Popular Items"
        helper="Start with the most popular items and add more as needed."
        (action)="goToUploadInventoryList()"
      />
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
