import { Component, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';

/** Leaves a page unused: the panel closes, a full page gives way to the one before. */
@Component({
  selector: 'app-go-back-button',
  imports: [ButtonComponent],
  template: '<vesk-button class="secondary" type="button" text="Go Back" [action]="goBack" />',
})
export class GoBackButtonComponent {
  private readonly inPanel = inject(IN_PANEL);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);

  protected readonly goBack = () => (this.inPanel() ? this.panel.closeRightSidePanel() : this.navCtrl.back());
}
