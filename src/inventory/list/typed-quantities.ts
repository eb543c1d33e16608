import { computed, effect, inject, signal } from '@angular/core';
import type { Query } from '~/core/data/query';
import { SaveQueue } from '~/core/data/save-queue';
import type { RoomObject } from '~/models/room-object';
import type { QuantityField } from '../shared/item-rows';
import { RoomObjectsService } from '../shared/room-objects-service';

interface Typed {
  /** Identifies the number in the queue. */
  key: string;
  id: number;
  field: QuantityField;
  value: number;
  isSaved: boolean;
}

/**
 * The quantities that were typed into a list. Each is shown until a new read of the list contains it. If a quantity is
 * refused, the old value returns. Create it where `inject()` works.
 */
export class TypedQuantities {
  private readonly items = inject(RoomObjectsService);
  private readonly typed = signal<readonly Typed[]>([]);
  private readonly saves = new SaveQueue(
    (typed: Typed) => this.write(typed),
    0,
    (refused) => this.typed.update((typed) => typed.filter(({ key }) => key !== refused)),
  );

  readonly isSaving = computed(() => this.typed().some(({ isSaved }) => !isSaved));

  constructor(private readonly list: () => Query<unknown>) {
    effect(() => {
      const open = this.typed().filter(({ isSaved }) => !isSaved);
      if (open.length < this.typed().length && !list().error()) this.typed.set(open);
    });
  }

  apply(item: RoomObject): RoomObject {
    return this.typed().reduce(
      (shown, { id, field, value }) => (id === item.id ? { ...shown, [field]: value } : shown),
      item,
    );
  }

  save(id: number, field: QuantityField, value: number): void {
    const key = `${id} ${field}`;
    const entry: Typed = { key, id, field, value, isSaved: false };
    this.typed.update((typed) => [...typed.filter((other) => other.key !== key), entry]);
    this.saves.push(entry, key);
  }

  private async write(entry: Typed): Promise<void> {
    await this.items.updateRoomObject(entry.id, { [entry.field]: entry.value });
    // Not awaited: the next number can be saved meanwhile.
    void this.list()
      .refetch()
      .then(() =>
        this.typed.update((typed) =>
          typed.map((other) => (other === entry ? { ...entry, isSaved: true } : other)),
        ),
      );
  }
}
