import { Component, inject, input, output, ViewEncapsulation } from '@angular/core';
import type { PopupOptions } from 'maplibre-gl';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { UtilService } from '~/core/util/util-service';
import { AlertComponent } from '../alert/alert-component';
import { ImageComponent } from '../image/image-component';
import { RowComponent } from '../row/row-component';
import { TextComponent } from '../text/text-component';

export interface MapPopupData {
  header: string;
  body?: string | null;
  image?: string | null;
  /** The address that "Learn More" opens. */
  learnMore?: string | null;
  /** The property that "View Address" opens. */
  addressId?: number | string | null;
}

export const MAP_POPUP_OPTIONS: PopupOptions = {
  anchor: 'bottom',
  closeButton: false,
  maxWidth: '400px',
  offset: [0, -20],
};

/**
 * The content of a popup on a map. The screen makes it with `DynamicComponentService.injectComponent`, and removes the
 * map's popup when `closed` emits.
 */
@Component({
  selector: 'vesk-mapbox-popup',
  imports: [AlertComponent, ImageComponent, RowComponent, TextComponent],
  templateUrl: './map-popup-component.html',
  styleUrl: './map-popup-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class MapPopupComponent {
  private readonly navigation = inject(CustomNavController);
  private readonly util = inject(UtilService);

  readonly data = input.required<MapPopupData>();
  readonly closed = output();

  protected goToLink(address: string): void {
    void this.util.openUrl(address);
  }

  protected goToAddressPage(addressId: number | string): void {
    void this.navigation.navigateForward(overviewPath(addressId));
  }
}
