import { Component, computed, inject, signal } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { StepCardComponent } from '../mapping/step-card-component';
import { requireParams } from '../rooms/leaving';
import { isStored, RoomScanService } from './room-scan-service';
import type { RoomScanResult } from './room-scanner';

/** Shows a finished scan, stores it and makes it the property's floor plan. Parameters: `addressId`, `scanResult`. */
@Component({
  selector: 'app-ar-room-scan-result-page',
  imports: [ButtonComponent, PageComponent, StepCardComponent, TextComponent, TranslatePipe],
  templateUrl: './ar-room-scan-result-page.html',
})
export class ArRoomScanResultPage {
  private readonly params = inject(PageParams);
  private readonly roomScanService = inject(RoomScanService);
  private readonly addresses = inject(AddressesService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);

  private readonly addressId = Number(this.params.get('addressId'));
  protected readonly scanResult = computed(() => this.params.get<RoomScanResult>('scanResult'));
  protected readonly isUploaded = computed(() => !!this.params.get('isUploaded'));
  protected readonly isUploading = signal(false);

  constructor() {
    requireParams('addressId', 'scanResult');
  }

  protected readonly viewScan = async () => {
    const path = this.scanResult()?.usdzPath;
    if (path) await this.roomScanService.openARQuickLook(path);
    else this.util.showError('No 3D model found to view.');
  };

  protected readonly uploadToCloud = async () => {
    const scan = this.scanResult();
    if (!scan) return;
    this.isUploading.set(true);
    try {
      const scanResult = await this.roomScanService.uploadScanResults(scan, this.addressId);
      this.params.set({ scanResult });
      if (!isStored(scanResult)) throw new Error('Upload failed to return cloud URLs');
      if (scanResult.usdzUrl)
        await this.addresses.updateAddress({ usdz_url: scanResult.usdzUrl }, this.addressId);
      this.params.set({ isUploaded: true });
      this.util.showSuccess('Scan uploaded to cloud successfully!');
    } catch (error) {
      this.util.showError(failureWith('Failed to upload scan: {message}', error));
    } finally {
      this.isUploading.set(false);
    }
  };

  protected readonly goToProperty = () => this.navCtrl.navigateForward(overviewPath(this.addressId));

  protected scanAgain(): Promise<boolean> {
    return this.navCtrl.navigateForward('ar-room-scan', { addressId: this.addressId });
  }
}
