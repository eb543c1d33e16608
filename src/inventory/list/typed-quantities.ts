import { computed, effect, inject, signal } from '@angular/core';
import type { Query } from '~/core/data/query';
import type { RoomObject } from '~/models/room-object';
import { RoomObjectsService } from '../room-objects-service';
import type { QuantityField } from './item-rows';

interface Typed {
  id: number;
  field: QuantityField;
  value: number;
  isSaved: boolean;
}

/**
 * The quantities that were typed into a list. Each shows until the list has been read with it; one that is refused
 * gives way to the old value. Create it where `inject()` works.
 */
export class TypedQuantities {
  private readonly items = inject(RoomObjectsService);
  private readonly typed = signal<readonly Typed[]>([]);
  /** One write after the other, so that the last number typed is the one that stays. */
  private lastWrite: Promise<unknown> = Promise.resolve();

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

  async save(id: number, field: QuantityField, value: number): Promise<void> {
    const entry: Typed = { id, field, value, isSaved: false };
    this.typed.update((typed) => [...typed, entry]);
    const write = this.lastWrite.then(() => this.items.updateRoomObject(id, { [field]: value }));
    this.lastWrite = write.catch(() => undefined);
    try {
      await write;
    } catch (error) {
      this.typed.update((typed) => typed.filter((other) => other !== entry));
      throw error;
    }
    await this.list().refetch();
    this.typed.update((typed) =>
      typed.map((other) => (other === entry ? { ...entry, isSaved: true } : other)),
    );
  }
}
