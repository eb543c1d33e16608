import { Injectable, inject } from '@angular/core';
import type { UploadResult } from '~/core/media/aws-service';
import { CameraProvider } from '~/core/media/camera-provider';
import { UtilService } from '~/core/util/util-service';
import type { PhotoNote } from '~/models/photo-note';
import { PhotoNotesService } from './photo-notes-service';

/** Where a photo is taken. A room's photo needs `roomId`, a to-do's `roomId` and `taskId`. */
export interface PhotoPlace {
  addressId: number;
  roomId?: number;
  taskId?: number;
}

/**
 * Takes one photo and saves it at once; `PhotoList` is for those that wait for a page's "Save". Each method rejects
 * with `PickCancelled` when the person takes none.
 */
@Injectable({ providedIn: 'root' })
export class PhotoCaptureService {
  private readonly camera = inject(CameraProvider);
  private readonly notes = inject(PhotoNotesService);
  private readonly util = inject(UtilService);

  /** `type`: "task", "room", or a kind of the property's own photos. */
  async addPhotoNote(type: string, place: PhotoPlace): Promise<PhotoNote> {
    const { objectId, folder } = ownerOf(type, place);
    const { Key, Location } = await this.captureUploadPhoto(place.addressId, folder);
    return this.notes.createPhotoNote({
      type,
      object_id: objectId,
      photo_url: Location,
      s3_photo_url_key: Key,
    });
  }

  async captureUploadPhoto(addressId: number, folder: string): Promise<UploadResult> {
    return this.notes.uploadPictureToS3(await this.camera.getImg(), addressId, folder);
  }

  /** For something that does not exist yet: the file is stored without a note, and `photo_url` shows it meanwhile. */
  async addTempPhoto(addressId: number): Promise<UploadResult & { photo_url: string }> {
    const photo = await this.camera.getImg();
    const upload = await this.notes.uploadPictureToS3(photo, addressId, String(addressId));
    return { ...upload, photo_url: photo.dataUrl };
  }

  handleDesktop(): Promise<void> {
    return this.tell('Please use the iOS or Android app on your mobile phone to add a photo note.');
  }

  handleError(): Promise<void> {
    return this.tell('Something went wrong. Please Try again');
  }

  private async tell(message: string): Promise<void> {
    await this.util.showAlert('Photo Note', message, true, [{ text: 'Go Back', role: 'cancel' }]);
  }
}

function ownerOf(type: string, { addressId, roomId, taskId }: PhotoPlace) {
  if (type !== 'task' && type !== 'room') return { objectId: addressId, folder: type };
  const objectId = type === 'task' ? taskId : roomId;
  if (!objectId || !roomId) throw new TypeError(`The place names no ${type}`);
  return { objectId, folder: type === 'task' ? `${roomId}/${taskId}` : String(roomId) };
}
