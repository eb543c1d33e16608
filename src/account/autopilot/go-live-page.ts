import { Component, DestroyRef, afterNextRender, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ENABLE_AUTOPILOT } from '../shared/autopilot/pending-action';

/** Opens "Enable Autopilot" for links from outside, and the Overview when it closes. */
@Component({
  selector: 'app-go-live-page',
  imports: [TopNavComponent, WrapperComponent],
  template: '<vesk-top-nav title="Go Live" canGoBack /><vesk-wrapper />',
})
export class GoLivePage {
  constructor() {
    const panel = inject(RightSidePanelService);
    const navCtrl = inject(CustomNavController);
    const lifetime = inject(DestroyRef);
    afterNextRender(async () => {
      await panel.navigateTo(ENABLE_AUTOPILOT, {}, { only: true, inPanel: true });
      panel
        .panelClosed()
        .pipe(takeUntilDestroyed(lifetime))
        .subscribe(() => void navCtrl.navigateRoot('overview'));
    });
  }
}
