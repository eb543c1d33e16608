import { inject } from '@angular/core';
import { SingleCreation } from '~/core/data/single-creation';
import { Steps } from '~/core/data/steps';
import { GenomeService } from './shared/genome-service';
import type { NewItems } from './shared/item-bodies';
import { RoomObjectsService } from './shared/room-objects-service';

/** Creates a page's items once, even if the answer is lost. Create it where `inject()` works. */
export class RoomObjectsCreation {
  private readonly genome = inject(GenomeService);
  private readonly items = inject(RoomObjectsService);
  private readonly steps = new Steps();
  private property = 0;
  private sent?: NewItems;
  private readonly creation = new SingleCreation(
    () => this.genome.roomsObjects(this.property),
    ({ model }) => [model.category.id],
  );

  /** The back end creates all items or none, so the first item at the first property shows whether they arrived. */
  async create(wish: NewItems): Promise<void> {
    const [first] = wish.room_objects;
    this.property = wish.address_ids[0] ?? 0;
    if (!first || !this.property) return;
    await this.creation.save<unknown>([first.category_id], {
      create: () => {
        this.sent = wish;
        return this.items.createManyRoomObjects(wish);
      },
      update: () => this.complete(wish),
    });
    this.sent = undefined;
    this.steps.reset();
  }

  /** Adds and changes what was entered after the items were sent. */
  private async complete(wish: NewItems): Promise<void> {
    const sent = this.sent ?? wish;
    for (const address_id of wish.address_ids) {
      const known = sent.address_ids.includes(address_id) ? sent.room_objects : [];
      for (const item of wish.room_objects) {
        const former = known.find(({ category_id }) => category_id === item.category_id);
        if (JSON.stringify(former) === JSON.stringify(item)) continue;
        await this.steps.run(JSON.stringify([address_id, item]), () =>
          former
            ? this.change(address_id, item)
            : this.items.createManyRoomObjects({ address_ids: [address_id], room_objects: [item] }),
        );
      }
    }
  }

  private async change(
    addressId: number,
    { category_id, add_to_cleaning_checklist: _, ...fields }: NewItems['room_objects'][number],
  ): Promise<void> {
    const ids = (await this.genome.roomsObjects(addressId).fetch())
      .filter(({ model }) => model.category.id === category_id)
      .map(({ id }) => id);
    await this.items.updateRoomObject(Math.max(...ids), fields);
  }
}
