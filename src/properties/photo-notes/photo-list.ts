import { inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { errorMessage } from '~/core/http/api-error';
import type { UploadResult } from '~/core/media/aws-service';
import { CameraProvider } from '~/core/media/camera-provider';
import { PickCancelled } from '~/core/media/file-picker-service';
import type { PickedFile } from '~/core/media/picked-file';
import { UtilService } from '~/core/util/util-service';
import type { PhotoNote } from '~/models/photo-note';
import { ConfirmService } from '~/shell/confirm/confirm-service';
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

  private readonly list = signal<readonly EditedPhoto[]>([]);
  readonly photos = this.list.asReadonly();

  /**
   * Shows the saved photos. New ones stay, and so do captions that were typed. A new one that is among the saved is
   * known by its file: its note was created, but the answer got lost.
   */
  fill(notes: readonly PhotoNote[] = []): void {
    const list = this.list();
    const saved = notes.map(({ id, photo_url, photo_note_caption }) => {
      const photo = list.find(
        (known) => known.id === id || (known.upload && photo_url.includes(known.upload.Key)),
      ) ?? { url: photo_url, caption: captionControl() };
      photo.id = id;
      if (photo.caption.pristine) photo.caption.reset(photo_note_caption ?? '');
      return photo;
    });
    this.list.set([...saved, ...list.filter((photo) => photo.id === undefined)]);
  }

  /** One photo of the camera or the file dialog. A failure is shown here. */
  async add(): Promise<void> {
    try {
      this.append([await this.camera.getImg(true)]);
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.util.showError(errorMessage(error));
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
   * Saves what is new or changed. When one upload fails, the photos before it are saved and it rejects: what is
   * missing stays in the list and goes with the next save.
   */
  async save(owner: PhotoOwner): Promise<void> {
    const failure = await this.upload(owner);
    await this.createNotes(owner);
    for (const { id, caption } of this.list()) {
      if (id === undefined || !caption.dirty) continue;
      const { value } = caption;
      await this.notes.photoCaption(id, value);
      if (caption.value === value) caption.markAsPristine();
    }
    if (failure) throw failure;
  }

  private async upload({ type, objectId, addressId }: PhotoOwner): Promise<Error | null> {
    const folder = objectId === addressId ? type : `${type}/${objectId}`;
    for (const photo of this.list()) {
      if (!photo.file || photo.upload) continue;
      try {
        photo.upload = await this.notes.uploadPictureToS3(photo.file, addressId, folder);
      } catch (error) {
        return error as Error;
      }
    }
    return null;
  }

  private async createNotes({ type, objectId }: PhotoOwner): Promise<void> {
    const uploaded = this.list().flatMap((photo) =>
      photo.upload && photo.id === undefined ? { photo, upload: photo.upload } : [],
    );
    if (!uploaded.length) return;
    const notes = uploaded.map(({ photo, upload }) => ({
      type,
      object_id: objectId,
      photo_url: upload.Location,
      s3_photo_url_key: upload.Key,
      caption: photo.caption.value,
    }));
    const created = await this.notes.createPhotoNotes(notes);
    for (const [index, { photo }] of uploaded.entries()) {
      photo.id = created[index]?.id;
      if (photo.caption.value === notes[index]?.caption) photo.caption.markAsPristine();
    }
  }
}

function captionControl(): FormControl<string> {
  return new FormControl('', { nonNullable: true });
}
