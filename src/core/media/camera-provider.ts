import { Injectable, inject } from '@angular/core';
import type { MediaResult, TakePhotoOptions } from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';
import { failureWith } from '../util/failure-with';
import { UtilService } from '../util/util-service';
import { parseDataUrl } from './data-url';
import { FilePickerService, PickCancelled, readFile } from './file-picker-service';
import type { PickedFile } from './picked-file';
import { cropImageSquare } from './resize-image';

/** The plugin's codes for a camera or library that the person has closed. */
const CANCELLED = ['OS-PLUG-CAMR-0006', 'OS-PLUG-CAMR-0020'];
const CAMERA_OPTIONS = { quality: 75, targetWidth: 1080, targetHeight: 1080, correctOrientation: true };

/** Photos from the phone's camera and library, or in a browser from the file dialog. */
@Injectable({ providedIn: 'root' })
export class CameraProvider {
  private readonly filePicker = inject(FilePickerService);
  private readonly util = inject(UtilService);

  /** Gets a photo; `square` crops pictures of the file dialog. Rejects with `PickCancelled` if none is chosen. */
  async getImg(square = false): Promise<PickedFile> {
    if (Capacitor.isNativePlatform()) return takePhoto(CAMERA_OPTIONS);
    const picture = await this.filePicker.getImg();
    return square ? this.getSquaredImage(picture) : picture;
  }

  /** Gets any number of photos; none if this fails, which a toast says. */
  async getMultipleImages(square = false): Promise<PickedFile[]> {
    try {
      if (Capacitor.isNativePlatform()) return await chooseFromLibrary();
      const pictures = await this.filePicker.getMultipleImages();
      return square ? await Promise.all(pictures.map((picture) => this.getSquaredImage(picture))) : pictures;
    } catch (error) {
      this.showFailure(error);
      return [];
    }
  }

  /** Takes a photo and shrinks it. If this fails, a toast says so, and there is none. */
  async takeCustomToDoPhoto(options: TakePhotoOptions): Promise<PickedFile | undefined> {
    try {
      return Capacitor.isNativePlatform() ? await takePhoto(options) : await this.filePicker.getImg();
    } catch (error) {
      this.showFailure(error);
      return undefined;
    }
  }

  async getSquaredImage(picture: PickedFile): Promise<PickedFile> {
    const dataUrl = await cropImageSquare(picture.dataUrl);
    const { type = picture.format, base64 = '' } = parseDataUrl(dataUrl) ?? {};
    return { ...picture, dataUrl, format: type, base64String: base64 };
  }

  private showFailure(error: unknown): void {
    if (error instanceof PickCancelled) return;
    this.util.showError(failureWith('Error on get photo: {message}', error));
  }
}

async function takePhoto(options: TakePhotoOptions): Promise<PickedFile> {
  const { Camera } = await import('@capacitor/camera');
  return readPhoto(await Camera.takePhoto(options).catch(throwPickFailure));
}

async function chooseFromLibrary(): Promise<PickedFile[]> {
  const { Camera } = await import('@capacitor/camera');
  const { results } = await Camera.chooseFromGallery({
    ...CAMERA_OPTIONS,
    allowMultipleSelection: true,
  }).catch(throwPickFailure);
  return Promise.all(results.map(readPhoto));
}

async function readPhoto({ webPath = '' }: MediaResult): Promise<PickedFile> {
  const photo = await fetch(webPath);
  return readFile(await photo.blob(), `${Date.now()}.jpeg`);
}

/** Throws `PickCancelled` if the person has closed the library or camera, else the failure. */
export function throwPickFailure(error: Error & { code?: string }): never {
  throw CANCELLED.includes(error.code ?? '') ? new PickCancelled() : error;
}
