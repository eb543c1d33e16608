import { Component } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { StepFrameComponent } from '../steps/step-frame-component';
import { stepHost } from '../steps/step-host';

/** Two ways to the first assets: a list that the concierge enters, or the usual ones. */
@Component({
  selector: 'app-select-maintenance-option-onboarding',
  imports: [CardButtonComponent, CardComponent, ImageComponent, StepFrameComponent, TextComponent],
  template: `
    <app-step-frame step="selectMaintenance" title="Add Assets">
      <vesk-card class="card-button-only subtle-zoom">
        <vesk-card-button (action)="goToCreateConciergeAction()">
          <span class="line">
            <vesk-image width="20" src="assets/img/csv.svg" />
            <span class="texts">
              <vesk-text header="Upload Your Items" />
              <vesk-text helper="Already have a list? Upload it." />
            </span>
          </span>
        </vesk-card-button>
      </vesk-card>
      <vesk-card class="card-button-only subtle-zoom">
        <vesk-card-button (action)="goToUploadInventoryList()">
          <span class="line">
            <vesk-image width="20" src="assets/img/integrate.svg" />
            <span class="texts">
              <vesk-text header="Start With Popular Items" />
              <vesk-text helper="Start with the most popular items and add more as needed." />
            </span>
          </span>
        </vesk-card-button>
      </vesk-card>
    </app-step-frame>
  `,
  styles: `
    @use 'icon-lines';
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
