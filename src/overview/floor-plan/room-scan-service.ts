import { Injectable, Injector, inject } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import { environment } from '~/core/environment/environment';
import { AwsService } from '~/core/media/aws-service';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import { secretStamp } from '../mapping/secret-stamp';
import type { RoomScanner, RoomScanResult, RoomScanSupport } from './room-scanner';

const RoomPlan = registerPlugin<RoomScanner>('RoomPlan');

// Not translated: the failures go to the console.
const FILES = [
  {
    path: 'usdzPath',
    url: 'usdzUrl',
    ending: 'usdz',
    type: 'model/vnd.usdz+zip',
    failure: 'Error uploading USDZ to S3:',
  },
  {
    path: 'jsonPath',
    url: 'jsonUrl',
    ending: 'json',
    type: 'application/json',
    failure: 'Error uploading JSON to S3:',
  },
] as const;

/** Whether the scan has files, and each of them is stored. */
export function isStored(scan: RoomScanResult): boolean {
  const files = FILES.filter(({ path }) => scan[path]);
  return files.length > 0 && files.every(({ url }) => scan[url]);
}

const unsupported = (reason: string): RoomScanSupport => ({
  supported: false,
  multiRoomSupported: false,
  reason,
});

/** Scans rooms into a 3D model: with the plugin of the iOS app, or in the deployment "local" with `LocalScanner`. */
@Injectable({ providedIn: 'root' })
export class RoomScanService {
  private readonly injector = inject(Injector);
  private readonly aws = inject(AwsService);
  private readonly util = inject(UtilService);

  private readonly form =
    Capacitor.getPlatform() === 'ios' ? 'plugin' : environment.environment === 'local' ? 'local' : null;

  async isSupported(): Promise<RoomScanSupport> {
    if (this.form === 'local') return { supported: true, multiRoomSupported: true };
    if (!this.form)
      return unsupported('AR Room Scanning is only available on iOS devices with the native app.');
    try {
      return await RoomPlan.isSupported();
    } catch (error) {
      return unsupported(failureWith('Failed to check RoomPlan support: {message}', error));
    }
  }

  async startScan(addressId: number): Promise<RoomScanResult> {
    const { supported, reason } = await this.isSupported();
    if (!supported) throw new Error(reason || 'AR Room Scanning is not supported on this device.');
    return this.form === 'local' ? (await this.localScanner()).startScan(addressId) : RoomPlan.startScan();
  }

  async getScanResults(): Promise<unknown> {
    return this.form === 'local' ? (await this.localScanner()).lastResult : RoomPlan.getScanResults();
  }

  /** Takes the path of a scan, or an address that has passed `modelAddress`. */
  async openARQuickLook(url: string): Promise<void> {
    try {
      if (this.form === 'plugin') await RoomPlan.openARQuickLook({ url });
      else if (this.form === 'local') await (await this.localScanner()).openARQuickLook(url);
      else await this.util.openUrl(url);
    } catch (error) {
      console.error('Error opening AR Quick Look:', error);
      throw error;
    }
  }

  /** Stores a scan's files, and returns a copy with their addresses. For such a copy, sends only missing files. */
  async uploadScanResults(scan: RoomScanResult, addressId: number): Promise<RoomScanResult> {
    if (!scan.success) return scan;
    const stamp = /scan_(\d+)\.\w+$/.exec(scan.usdzUrl ?? scan.jsonUrl ?? '')?.[1] ?? secretStamp();
    const copy = { ...scan };
    for (const { path, url, ending, type, failure } of FILES) {
      if (!scan[path] || scan[url]) continue;
      try {
        const file = await fetch(Capacitor.convertFileSrc(scan[path]));
        if (!file.ok) throw new Error(`The file cannot be read (${file.status}).`);
        const key = `addresses/${addressId}/scans/scan_${stamp}.${ending}`;
        copy[url] = (await this.aws.uploadFileToS3(await file.blob(), key, type)).Location;
      } catch (error) {
        console.error(failure, error);
      }
    }
    return copy;
  }

  private async localScanner() {
    return this.injector.get((await import('./local-scanner')).LocalScanner);
  }
}
