import { Injector, inject, runInInjectionContext } from '@angular/core';
import type { PhotoNote } from '~/models/photo-note';
import { PhotoNotesService } from '~/properties/shared/photo-notes/photo-notes-service';
import { captionOf } from '../../card-items';
import { ChecklistSaves } from '../../shared/checklist-saves';
import { type ListAt, ToDosProvider } from '../../shared/to-dos-provider';
import { Drafts } from './drafts';
import { NewPhotos } from './new-photos';
import { TextDraft } from './text-draft';

/** Adds, captions and deletes the photos on the cards of one list. */
export class PhotoEditing {
  private readonly injector = inject(Injector);
  private readonly toDos = inject(ToDosProvider);
  private readonly photoNotes = inject(PhotoNotesService);
  private readonly saves = inject(ChecklistSaves);

  /** The drafts of captions, by photo. */
  readonly edited = new Drafts<TextDraft>();
  /** The new photos, by card. */
  readonly added = new Drafts<NewPhotos>();

  constructor(private readonly at: ListAt) {}

  async startAddPhotoItem(cardId: number): Promise<void> {
    const photos =
      this.added.get(cardId) ?? runInInjectionContext(this.injector, () => new NewPhotos(cardId));
    await this.pick(photos);
    if (photos.hasAny()) this.added.open(cardId, () => photos);
  }

  async pick(photos: NewPhotos): Promise<void> {
    await this.saves.watch(photos.list.addSeveral(), 'Failed to add photo');
  }

  async saveCardPhotos(photos: NewPhotos): Promise<void> {
    if (photos.isUploading()) return;
    const owner = { type: 'group', folder: 'room', objectId: photos.cardId, addressId: this.at.addressId };
    const saving = photos.save(owner, () => this.refresh());
    if (await this.saves.watch(saving, 'Failed to add photo')) this.added.drop(photos);
  }

  enterPhotoEditMode(cardId: number, photo: PhotoNote): void {
    this.edited.dropUntouched();
    this.edited.open(photo.id, () => new TextDraft(cardId, photo.id, captionOf(photo)));
  }

  async savePhotoCaption(draft: TextDraft): Promise<void> {
    const isDone = await draft.save((caption) =>
      this.change(
        () => this.photoNotes.photoCaption(Number(draft.id()), caption),
        'Failed to update caption',
      ),
    );
    if (isDone) this.edited.drop(draft);
  }

  async deletePhotoItem(draft: TextDraft): Promise<void> {
    this.edited.drop(draft);
    await this.change(() => this.photoNotes.deletePhotoNotes(Number(draft.id())), 'Failed to delete photo');
  }

  private async change(write: () => Promise<void>, failure: string): Promise<boolean> {
    const isSaved = await this.saves.save(write, failure);
    if (isSaved) await this.refresh();
    return isSaved;
  }

  private refresh(): Promise<void> {
    return this.toDos.refreshCards(this.at.listId);
  }
}
