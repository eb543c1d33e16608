import { computed, signal } from '@angular/core';
import { PhotoList, type PhotoOwner } from '~/properties/shared/photo-notes/photo-list';
import type { EditorDraft } from './drafts';

/** Photos that a person has picked for a to-do or a card, with their captions. Create it where `inject()` works. */
export class NewPhotos implements EditorDraft {
  readonly list = new PhotoList();
  readonly hasAny = computed(() => this.list.photos().length > 0);
  readonly isUploading = signal(false);
  private saving?: Promise<void>;
  wantsFocus = false;

  constructor(readonly cardId: number) {}

  isUnsaved(): boolean {
    return this.list.photos().some(({ id, caption }) => id === undefined || caption.dirty);
  }

  words(): string {
    return this.list
      .photos()
      .map(({ caption }) => caption.value)
      .filter(Boolean)
      .join('\n');
  }

  /** Saves photos and captions, also those added meanwhile. `show` makes the screen show them in their place. */
  save(owner: PhotoOwner, show: () => Promise<void>): Promise<void> {
    return (this.saving ??= this.saveAll(owner, show).finally(() => (this.saving = undefined)));
  }

  /** Whether a stored photo is still listed here, as after a save that broke off. */
  holds(photoId: number): boolean {
    // Makes callers follow the upload, which gives photos their ids: an id is not a signal.
    this.isUploading();
    return this.list.photos().some(({ id }) => id === photoId);
  }

  private async saveAll(owner: PhotoOwner, show: () => Promise<void>): Promise<void> {
    this.isUploading.set(true);
    try {
      while (this.isUnsaved()) {
        await this.list.save(owner);
        await show();
      }
      this.list.fill([]);
    } finally {
      this.isUploading.set(false);
    }
  }
}
