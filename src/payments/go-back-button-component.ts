import { Component, inject } from '@angular/core';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Leaving } from '~/core/navigation/leaving';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';

/** Closes the panel, or returns to the previous full page. */
@Component({
  selector: 'app-go-back-button',
  imports: [ButtonComponent],
  template: '<vesk-button class="secondary" type="button" text="Go Back" [action]="goBack" />',
})
export class GoBackButtonComponent {
  private readonly inPanel = inject(IN_PANEL);
  private readonly panel = inject(RightSidePanelService);
  private readonly leaving = inject(Leaving);

  /** Returns no promise: while a button's action runs, the buttons of a question don't work. */
  protected readonly goBack = () =>
    void (this.inPanel() ? this.panel.pressClose() : this.leaving.leavePage(null, {}));
}
