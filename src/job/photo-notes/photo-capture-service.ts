import { Injectable, inject } from '@angular/core';
import type { UploadResult } from '~/core/media/aws-service';
import { CameraProvider } from '~/core/media/camera-provider';
import { UtilService } from '~/core/util/util-service';
import type { PhotoNote } from '~/models/photo-note';
import { PhotoNotesService } from '~/properties/shared/photo-notes/photo-notes-service';

/** The subject of a photo. A room's photo needs `roomId`, a to-do's photo `roomId` and `taskId`. */
export interface PhotoPlace {
  addressId: number;
  /** The room's job. Only needed for reading. */
  cleaningId?: number;
  roomId?: number;
  taskId?: number;
}

/**
 * Takes a photo and saves it at once. `PhotoList` is for photos that wait for a page's "Save". If the person takes no
 * photo, the methods reject with `PickCancelled`.
 */
@Injectable({ providedIn: 'root' })
export class PhotoCaptureService {
  private readonly camera = inject(CameraProvider);
  private readonly notes = inject(PhotoNotesService);
  private readonly util = inject(UtilService);

  /** `type` is "task", "room", or a kind of the property's own photos. Takes no photo if `file` is given. */
  async addPhotoNote(type: string, place: PhotoPlace, file?: File): Promise<PhotoNote> {
    return this.attach(
      type,
      place,
      await this.captureUploadPhoto(place.addressId, ownerOf(type, place).folder, file),
    );
  }

  /** Makes a note from a photo that is already uploaded. */
  attach(type: string, place: PhotoPlace, { Key, Location }: UploadResult, caption?: string | null) {
    return this.notes.createPhotoNote({
      type,
      object_id: ownerOf(type, place).objectId,
      photo_url: Location,
      s3_photo_url_key: Key,
      ...(caption && { caption }),
    });
  }

  async captureUploadPhoto(addressId: number, folder: string, file?: File): Promise<UploadResult> {
    return this.notes.uploadPictureToS3(file ?? (await this.camera.getImg()), addressId, folder);
  }

  /** Stores a photo for something that does not exist yet. It gets its note later; until then, `photo_url` shows it. */
  async addTempPhoto(addressId: number, file?: File): Promise<UploadResult & { photo_url: string }> {
    const photo = file ?? (await this.camera.getImg());
    const upload = await this.notes.uploadPictureToS3(photo, addressId, String(addressId));
    return { ...upload, photo_url: photo instanceof File ? upload.Location : photo.dataUrl };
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
