import { Component, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** Asks for the property's options after a first booking, over the Overview if the window has a panel. */
@Component({ selector: 'app-booking-success-page', template: '' })
export class BookingSuccessPage {
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);

  constructor() {
    void this.leadOn();
  }

  private async leadOn(): Promise<void> {
    const values = { isNormalBookingFlow: true };
    if (this.windowService.isDesktopRes) {
      await this.navCtrl.navigateRoot('overview');
      await this.panel.navigateTo('property-options', values, { only: true });
    } else {
      await this.navCtrl.navigateRoot('property-options', values);
    }
  }
}
