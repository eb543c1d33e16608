import { computed, inject, signal } from '@angular/core';
import { Steps } from '~/core/data/steps';
import type { RoomObject } from '~/models/room-object';
import { PhotoNotesService } from '~/properties/shared/photo-notes/photo-notes-service';
import { CatalogueService } from '../shared/catalogue-service';
import type { ItemPhoto } from './item-photo-component';

/**
 * Stores an item's photo and creates its model before the item itself is saved. Each is made once, however often the
 * save fails. Create it where `inject()` works.
 */
export class ItemDraft {
  private readonly catalogue = inject(CatalogueService);
  private readonly photoNotes = inject(PhotoNotesService);
  private readonly steps = new Steps();
  private readonly changedPhoto = signal<ItemPhoto | undefined>(undefined);
  private readonly made = signal<readonly number[]>([]);

  readonly photo = computed(() => {
    const changed = this.changedPhoto();
    return changed === undefined ? (this.item()?.photo_url ?? null) : changed;
  });
  readonly hasNewPhoto = computed(() => this.changedPhoto() !== undefined);
  readonly madeModelIds = this.made.asReadonly();

  constructor(private readonly item: () => RoomObject | undefined) {}

  setPhoto(photo: ItemPhoto): void {
    this.changedPhoto.set(photo);
    this.steps.forget('photo');
  }

  /** Stores a new photo under this property. Resolves with its address, null if removed, undefined if unchanged. */
  async storePhoto(addressId: number, folder: string): Promise<string | null | undefined> {
    const photo = this.changedPhoto();
    if (!photo || typeof photo === 'string') return photo;
    return (await this.steps.run('photo', () => this.photoNotes.uploadPictureToS3(photo, addressId, folder)))
      .Location;
  }

  /** Resolves with the id of the new model. */
  async addModel(category_id: number, name: string, characteristic_ids: number[] = []): Promise<number> {
    const body = { category_id, model: name, name, characteristic_ids };
    const { id } = await this.steps.create(
      `model ${JSON.stringify(body)}`,
      () => this.catalogue.addNewModel(body),
      async () =>
        (await this.catalogue.objectModels(category_id, characteristic_ids).fetch()).find(
          (model) => model.kind === 'specific' && model.name === name,
        ),
    );
    this.made.update((ids) => [...ids, id]);
    return id;
  }
}
