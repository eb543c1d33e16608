import { Component, DestroyRef, inject, signal } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { StepCardComponent } from '../mapping/step-card-component';
import { requireParams } from '../rooms/leaving';
import { RoomScanService } from './room-scan-service';
import type { RoomScanSupport } from './room-scanner';

/** Explains the room scan and runs it. Parameter: `addressId`. */
@Component({
  selector: 'app-ar-room-scan-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoaderComponent,
    PageComponent,
    StepCardComponent,
    TextComponent,
  ],
  templateUrl: './ar-room-scan-page.html',
  styles: `
    .notice {
      display: flex;
      align-items: center;
      gap: 10px;
    }
  `,
})
export class ArRoomScanPage {
  private readonly roomScanService = inject(RoomScanService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  private readonly destroyRef = inject(DestroyRef);

  private readonly addressId = Number(inject(PageParams).get('addressId'));
  protected readonly scanSupport = signal<RoomScanSupport | null>(null);
  protected readonly isScanning = signal(false);
  protected readonly errorMessage = signal('');

  constructor() {
    if (requireParams('addressId'))
      void this.roomScanService.isSupported().then((support) => this.scanSupport.set(support));
  }

  /** Not an `[action]`: while one runs, the scanner's own screen could not be pressed. */
  protected async startScan(): Promise<void> {
    if (this.isScanning()) return;
    this.isScanning.set(true);
    this.errorMessage.set('');
    try {
      const scanResult = await this.roomScanService.startScan(this.addressId);
      if (this.destroyRef.destroyed) return;
      if (!scanResult.success)
        return this.errorMessage.set('Scan did not complete successfully. Please try again.');
      this.util.showSuccess('Room scan completed successfully!');
      await this.navCtrl.navigateForward('ar-room-scan-result', { addressId: this.addressId, scanResult });
    } catch (error) {
      this.errorMessage.set(errorMessage(error, 'An error occurred during scanning.'));
    } finally {
      this.isScanning.set(false);
    }
  }
}
