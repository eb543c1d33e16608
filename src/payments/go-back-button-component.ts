import { Component, inject } from '@angular/core';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Leaving } from '~/core/navigation/leaving';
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
  private readonly leaving = inject(Leaving);

  /** Without a promise: a button that still runs would hold back those of the question. */
  protected readonly goBack = () =>
    void (this.inPanel() ? this.panel.pressClose() : this.leaving.leavePage(null, {}));
}
