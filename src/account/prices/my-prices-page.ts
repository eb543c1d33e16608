import { Component, inject } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageFinder } from '~/core/navigation/page-finder';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { NoPropertiesComponent } from '~/properties/shared/no-properties-component';
import { InstantPricesComponent } from '~/pros/shared/instant-prices-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PropertyPrices } from './property-prices';

/** Shows what the account pays pros who were found by Find New Pro, for each property. */
@Component({
  selector: 'app-my-prices-page',
  imports: [
    CardComponent,
    ErrorMessageComponent,
    InstantPricesComponent,
    LoadErrorComponent,
    NoPropertiesComponent,
    PageComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './my-prices-page.html',
})
export class MyPricesPage {
  private readonly panel = inject(RightSidePanelService);
  protected readonly pages = inject(PageFinder);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  protected readonly window = inject(WindowService);

  protected readonly prices = new PropertyPrices();

  protected goToProSettings(): void {
    if (this.window.isDesktopRes) {
      void this.navCtrl.navigateForward('pro-settings');
      return;
    }
    const { host } = new URL(environment.customer_portal, location.href);
    this.util.showInfo(
      translate('Please log into {host} on your desktop to your pro view price settings.', { host }),
    );
  }

  protected editPrices(): void {
    void this.panel.navigateTo('edit-prices', { addressId: this.prices.control.value });
  }
}
