import { inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { LoggerService } from '~/core/events/logger-service';
import { errorMessage } from '~/core/http/api-error';
import type { UploadResult } from '~/core/media/aws-service';
import { CameraProvider } from '~/core/media/camera-provider';
import { PickCancelled } from '~/core/media/file-picker-service';
import type { PickedFile } from '~/core/media/picked-file';
import { UtilService } from '~/core/util/util-service';
import type { PhotoNote } from '~/models/photo-note';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { isAddressPhotoKind } from './address-photos';
import { PhotoNotesService } from './photo-notes-service';

/** One photo of a `PhotoList`. */
export interface EditedPhoto {
  /** The address of the picture, or the picture itself as a data URL. */
  readonly url: string;
  readonly caption: FormControl<string>;
  /** Its note at the back end; missing until it is saved. */
  id?: number;
  readonly file?: PickedFile;
  upload?: UploadResult;
}

/** What the photos of a list are attached to. */
export interface PhotoOwner {
  /** "access", "closing", "parking", "task", "group", "room", "room_object". */
  type: string;
  /** The id of the property, to-do, card, room or item. */
  objectId: number;
  /** The property in whose folder the files lie. */
  addressId: number;
  /** Their place in that folder, such as "item/12"; the type unless it is given. */
  folder?: string;
}

/**
 * The photos of one thing while a page edits them. `<app-photo-caption>` shows them with their captions; new photos
 * and captions are saved together with the rest of the page, deletions at once:
 *
 *     protected readonly photos = new PhotoList();
 *
 *     this.photos.fill(todo.photo_notes);
 *     <vesk-text actionBody="Add Photo" (action)="photos.add()" />
 *     <app-photo-caption [photos]="photos" />
 *     await this.photos.save({ type: 'task', objectId: todo.id, addressId });
 */
export class PhotoList {
  private readonly camera = inject(CameraProvider);
  private readonly notes = inject(PhotoNotesService);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);
  private readonly logger = inject(LoggerService);

  private readonly list = signal<readonly EditedPhoto[]>([]);
  readonly photos = this.list.asReadonly();

  /**
   * Shows the saved photos. New ones stay, and so do captions that were typed. A new one that is among the saved is
   * known by its file: its note was created, but the answer got lost.
   */
  fill(notes: readonly PhotoNote[] = []): void {
    const list = this.list();
    const saved = notes.map(({ id, photo_url, photo_note_caption, caption }) => {
      const photo = list.find(
        (known) => known.id === id || (known.upload && photo_url.includes(known.upload.Key)),
      ) ?? { url: photo_url, caption: captionControl() };
      photo.id = id;
      if (photo.caption.pristine) photo.caption.reset(photo_note_caption ?? caption ?? '');
      return photo;
    });
    this.list.set([...saved, ...list.filter((photo) => photo.id === undefined)]);
  }

  /** One photo of the camera or the file dialog. A failure is shown here. */
  async add(): Promise<void> {
    try {
      this.append([await this.camera.getImg(true)]);
    } catch (error) {
      if (error instanceof PickCancelled) return;
      this.logger.error(error, 'upload address image error');
      this.util.showError(errorMessage(error));
    }
  }

  async addSeveral(): Promise<void> {
    this.append(await this.camera.getMultipleImages(true));
  }

  append(files: readonly PickedFile[]): void {
    const photos = files.map((file) => ({ url: file.dataUrl, caption: captionControl(), file }));
    this.list.update((list) => [...list, ...photos]);
  }

  async remove(photo: EditedPhoto): Promise<void> {
    const { id } = photo;
    const isRemoved =
      id === undefined ||
      (await this.confirmService.confirm({
        title: 'Delete Photo?',
        confirmText: 'Delete',
        confirmAction: () => this.notes.deletePhotoNotes(id),
      }));
    if (isRemoved) this.list.update((list) => list.filter((other) => other !== photo));
  }

  /**
   * Saves the new photos one after another, then the captions. It rejects at the first failure: what is missing stays
   * in the list and goes with the next save.
   */
  async save(owner: PhotoOwner): Promise<void> {
    const photos = this.list();
    try {
      for (const photo of photos) await this.savePhoto(photo, owner);
      for (const photo of photos) await this.saveCaption(photo);
    } catch (error) {
      this.logger.error(error, 'upload image error');
      throw error;
    }
  }

  private async savePhoto(
    photo: EditedPhoto,
    { type, objectId, addressId, folder = type }: PhotoOwner,
  ): Promise<void> {
    if (!photo.file || photo.id !== undefined) return;
    photo.upload ??= await this.notes.uploadPictureToS3(photo.file, addressId, folder);
    const { Key, Location } = photo.upload;
    if (isAddressPhotoKind(type)) {
      photo.id = (await this.notes.saveAddressPhotoNote(addressId, type, Key)).id;
      return;
    }
    const caption = photo.caption.value;
    const note = { type, object_id: objectId, photo_url: Location, s3_photo_url_key: Key };
    photo.id = (await this.notes.createPhotoNote({ ...note, ...(caption && { caption }) })).id;
    if (photo.caption.value === caption) photo.caption.markAsPristine();
  }

  private async saveCaption({ id, caption }: EditedPhoto): Promise<void> {
    if (id === undefined || caption.pristine) return;
    const { value } = caption;
    await this.notes.photoCaption(id, value);
    if (caption.value === value) caption.markAsPristine();
  }
}

function captionControl(): FormControl<string> {
  return new FormControl('', { nonNullable: true });
}
