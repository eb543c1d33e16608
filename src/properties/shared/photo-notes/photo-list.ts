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
  /** The note's id at the back end; missing until the photo is saved. */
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
  /** The files' place in the property's folder, such as "item/12". By default, the type. */
  folder?: string;
  /** Reads the owner's notes afresh, to look for a photo whose answer was lost before it is sent again. */
  readNotes?: () => Promise<readonly PhotoNote[] | undefined>;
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
  /** Removed photos by id: "due" until the back end has deleted them. */
  private readonly removed = new Map<number, 'due' | 'deleted'>();
  /** For `saveFor`: each owner's own copies of the photos, by the owner's id. */
  private readonly copies = new Map<number, Map<EditedPhoto, EditedPhoto>>();

  /** If `deletesOnSave` is set, photos leave the list without a question, and the back end with the next save. */
  constructor(private readonly options: { deletesOnSave?: boolean } = {}) {}

  /**
   * Shows the saved photos. New photos stay, and so do captions that were typed. A new photo whose answer was lost is
   * recognised by its file.
   */
  fill(notes: readonly PhotoNote[] = []): void {
    const list = this.list();
    const kept = notes.filter(({ id }) => !this.removed.has(id));
    const saved = kept.map(({ id, photo_url, photo_note_caption, caption }) => {
      const photo = list.find((known) => known.id === id || liesAt(known, photo_url)) ?? {
        url: photo_url,
        caption: captionControl(),
      };
      photo.id = id;
      if (photo.caption.pristine) photo.caption.reset(photo_note_caption ?? caption ?? '');
      return photo;
    });
    this.list.set([...saved, ...list.filter((photo) => photo.id === undefined)]);
  }

  /** Adds a photo from the camera or the file dialog. A failure is shown here. */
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

  replace(files: readonly PickedFile[]): void {
    this.list.set([]);
    this.append(files);
  }

  async remove(photo: EditedPhoto): Promise<void> {
    const { id } = photo;
    if (id !== undefined && this.options.deletesOnSave) this.removed.set(id, 'due');
    const isRemoved =
      id === undefined ||
      this.removed.has(id) ||
      (await this.confirmService.confirm({
        title: 'Delete Photo?',
        body: 'Delete Photo?',
        confirmText: 'Delete',
        isDestructive: true,
        confirmAction: () => this.notes.deletePhotoNotes(id),
      }));
    if (isRemoved) this.list.update((list) => list.filter((other) => other !== photo));
  }

  /** Whether the next save has a photo or a caption to write. */
  hasUnsaved(): boolean {
    return this.list().some(({ id, caption }) => id === undefined || caption.dirty);
  }

  /**
   * Saves the new photos one after another, then the captions, and last the due deletions. Rejects at the first
   * failure: the next save sends what is missing.
   */
  save(owner: PhotoOwner): Promise<void> {
    return this.write(this.list(), owner);
  }

  /**
   * Saves new photos for several owners: each gets its own file and note of every photo. After a failure, the next call
   * gives all owners the list as it is then.
   */
  async saveFor(owners: readonly PhotoOwner[]): Promise<void> {
    const photos = this.list();
    for (const owner of owners) {
      const earlier = this.copies.get(owner.objectId) ?? new Map<EditedPhoto, EditedPhoto>();
      for (const [photo, { id }] of earlier) {
        if (id !== undefined && !photos.includes(photo)) this.removed.set(id, 'due');
      }
      const copies = new Map(photos.map((photo) => [photo, copyOf(photo, earlier.get(photo))]));
      this.copies.set(owner.objectId, copies);
      await this.write([...copies.values()], owner);
    }
  }

  private async write(photos: readonly EditedPhoto[], owner: PhotoOwner): Promise<void> {
    try {
      for (const photo of photos) await this.savePhoto(photo, owner);
      for (const photo of photos) await this.saveCaption(photo);
      for (const [id, state] of this.removed) {
        if (state === 'due') await this.notes.deletePhotoNotes(id);
        this.removed.set(id, 'deleted');
      }
    } catch (error) {
      this.logger.error(error, 'upload image error');
      throw error;
    }
  }

  private async savePhoto(
    photo: EditedPhoto,
    { type, objectId, addressId, folder = type, readNotes }: PhotoOwner,
  ): Promise<void> {
    if (!photo.file || photo.id !== undefined) return;
    const arrived = photo.upload && (await readNotes?.())?.find(({ photo_url }) => liesAt(photo, photo_url));
    if (arrived) {
      photo.id = arrived.id;
      return;
    }
    photo.upload ??= await this.notes.uploadPictureToS3(photo.file, addressId, folder);
    const { Key, Location } = photo.upload;
    if (isAddressPhotoKind(type)) {
      photo.id = (await this.notes.saveAddressPhotoNote(addressId, type, Key)).id;
      return;
    }
    const caption = photo.caption.value;
    const note = { type, object_id: objectId, photo_url: Location, s3_photo_url_key: Key };
    photo.id = (await this.notes.createPhotoNote({ ...note, caption: caption || null })).id;
    if (photo.caption.value === caption) photo.caption.markAsPristine();
  }

  private async saveCaption({ id, caption }: EditedPhoto): Promise<void> {
    if (id === undefined || caption.pristine) return;
    const { value } = caption;
    await this.notes.photoCaption(id, value);
    if (caption.value === value) caption.markAsPristine();
  }
}

const liesAt = ({ upload }: EditedPhoto, url: string): boolean => !!upload && url.includes(upload.Key);

function copyOf(photo: EditedPhoto, earlier?: EditedPhoto): EditedPhoto {
  const copy = earlier ?? { ...photo, caption: captionControl() };
  if (copy.caption.value !== photo.caption.value) {
    copy.caption.setValue(photo.caption.value);
    copy.caption.markAsDirty();
  }
  return copy;
}

function captionControl(): FormControl<string> {
  return new FormControl('', { nonNullable: true });
}
