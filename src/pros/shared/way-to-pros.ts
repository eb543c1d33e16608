import { Injectable, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { Viewer } from '~/core/session/viewer';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** Opens "my pros": the table of all pros for hosts on a wide window, or else a priority list. */
@Injectable({ providedIn: 'root' })
export class WayToPros {
  private readonly viewer = inject(Viewer);
  private readonly windowService = inject(WindowService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);

  /** The path for a `buttonRoute` or a `customBack`. */
  path(): 'my-pros' | 'job-request-workflows' {
    return this.viewer.isRental() && this.windowService.isDesktopRes ? 'my-pros' : 'job-request-workflows';
  }

  /** Opens "my pros" in the place of the present page, and closes the panel. */
  async open(): Promise<void> {
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateRoot(this.path());
  }
}
