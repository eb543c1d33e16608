import { inject } from '@angular/core';
import { SingleCreation } from '~/core/data/single-creation';
import { GenomeService } from './genome-service';
import type { NewItems } from './item-bodies';
import { RoomObjectsService } from './room-objects-service';

/** Creates a page's items once, also when the answer is lost. Create it where `inject()` works. */
export class ItemCreation {
  private readonly genome = inject(GenomeService);
  private readonly items = inject(RoomObjectsService);
  private property = 0;
  private readonly creation = new SingleCreation(
    () => this.genome.roomsObjects(this.property),
    ({ model }) => [model.category.id],
  );

  /** The back end creates all or nothing, so the first item at the first property tells. */
  async create(items: NewItems): Promise<void> {
    const [first] = items.room_objects;
    this.property = items.address_ids[0] ?? 0;
    if (!first || !this.property) return;
    await this.creation.save([first.category_id], { create: () => this.items.createManyRoomObjects(items) });
  }
}
