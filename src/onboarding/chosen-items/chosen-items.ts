import { computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { sameEntries } from '~/core/forms/form-directive';
import { PageParams } from '~/core/navigation/page-params';
import { GenomeService } from '~/inventory/shared/genome-service';
import type { NewItems } from '~/inventory/shared/item-bodies';
import { RoomObjectsService } from '~/inventory/shared/room-objects-service';
import type { RoomObject } from '~/models/room-object';
import type { SelectItem } from '~/models/select-item';

/** An item to create. An asset has no counts. */
export interface ChosenItem {
  categoryId: number;
  name: string;
  icon: string;
  current?: number | null;
  min?: number | null;
  max?: number | null;
}

/** The options of the field that adds an item. */
export function itemOptions(items: readonly ChosenItem[] = []): SelectItem<number>[] {
  return items.map(({ categoryId, name, icon }) => ({
    value: categoryId,
    viewValue: name,
    isName: true,
    icon,
  }));
}

type ItemFields = Omit<NewItems['room_objects'][number], 'category_id'>;

/**
 * The items that a step of getting started adds to every property, as often as they are listed. If a property has some
 * of them already, it gets only the rest, even after a `create` that has failed half way. Create it where `inject()`
 * works.
 */
export class ChosenItems {
  private readonly client = inject(ClientService);
  private readonly genome = inject(GenomeService);
  private readonly roomObjects = inject(RoomObjectsService);
  private readonly params = inject(PageParams);
  /** The items from before a reload. */
  private readonly kept = this.params.get<readonly ChosenItem[]>('items');

  /** The proposal, as the person has changed it. Undefined until it is loaded. */
  readonly all = linkedSignal<readonly ChosenItem[] | undefined, readonly ChosenItem[] | undefined>({
    source: () => this.proposal(),
    computation: (proposal, before) => before?.value ?? this.kept ?? proposal,
  });
  readonly isChanged = computed(() => !sameEntries(this.all(), this.proposal()));
  private readonly created = signal<ReadonlySet<ChosenItem>>(new Set());
  private hasSent = false;

  constructor(private readonly proposal: () => readonly ChosenItem[] | undefined) {
    effect(() => {
      const items = this.all();
      if (items !== this.proposal()) untracked(() => this.params.setEntered({ items }));
    });
  }

  isCreated(item: ChosenItem): boolean {
    return this.created().has(item);
  }

  /** Removes the item and its equals that are not created yet. */
  remove(item: ChosenItem): void {
    const stays = (other: ChosenItem) => this.isCreated(other) || !areEqual(item, other);
    this.all.update((items) => items?.filter(stays));
  }

  /** Resolves with false if all properties already had these items before the first press. */
  async create(fieldsOf: (item: ChosenItem) => ItemFields = () => ({})): Promise<boolean> {
    const items = this.all() ?? [];
    // Reads past the cache, since items may have been added in another window.
    const [properties, present] = await Promise.all([
      this.client.getAddresses(),
      this.genome.allRoomObjects.fetch(),
    ]);
    // Properties that lack the same items get them in a single request.
    const orders = new Map<string, NewItems & { address_ids: number[] }>();
    for (const { id } of properties) {
      const there = present.filter(({ address_id }) => address_id === id);
      const missing = missingItems(items, there);
      const room_objects = missing.map((item) => ({ category_id: item.categoryId, ...fieldsOf(item) }));
      const key = JSON.stringify(room_objects);
      const order = orders.get(key) ?? { address_ids: [], room_objects };
      order.address_ids.push(id);
      orders.set(key, order);
    }
    for (const order of orders.values()) {
      if (!order.room_objects.length) continue;
      this.hasSent = true;
      await this.roomObjects.createManyRoomObjects(order);
    }
    this.created.set(new Set(items));
    return this.hasSent || !items.length;
  }
}

/** If three of a kind are listed and two are there, the third is missing. */
function missingItems(items: readonly ChosenItem[], present: readonly RoomObject[]): ChosenItem[] {
  const left = present.map(({ model }) => model.category.id);
  return items.filter(({ categoryId }) => {
    const found = left.indexOf(categoryId);
    if (found >= 0) left.splice(found, 1);
    return found < 0;
  });
}

function areEqual(one: ChosenItem, other: ChosenItem): boolean {
  return (['categoryId', 'current', 'min', 'max'] as const).every((key) => one[key] === other[key]);
}
