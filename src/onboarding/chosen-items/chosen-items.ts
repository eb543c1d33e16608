import { computed, inject, linkedSignal, signal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { Steps } from '~/core/data/steps';
import { GenomeService } from '~/inventory/shared/genome-service';
import type { NewItems } from '~/inventory/shared/item-bodies';
import { RoomObjectsService } from '~/inventory/shared/room-objects-service';
import type { SelectItem } from '~/models/select-item';

/** An item to be created. An asset has no counts. */
export interface ChosenItem {
  categoryId: number;
  name: string;
  icon: string;
  current?: number | null;
  min?: number | null;
  max?: number | null;
}

/** The choices of the field that adds an item. */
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
 * The items that a step of getting started puts into every property. What was created stays in the list, and another
 * `create` sends only the rest. Create it where `inject()` works.
 */
export class ChosenItems {
  private readonly client = inject(ClientService);
  private readonly genome = inject(GenomeService);
  private readonly roomObjects = inject(RoomObjectsService);
  private readonly steps = new Steps();

  /** Undefined until the proposal has come. From then on it is what the person makes of it. */
  readonly all = linkedSignal<readonly ChosenItem[] | undefined, readonly ChosenItem[] | undefined>({
    source: () => this.proposal(),
    computation: (proposal, before) => before?.value ?? proposal,
  });
  private readonly created = signal<ReadonlySet<ChosenItem> | null>(null);
  private readonly waiting = computed(() => (this.all() ?? []).filter((item) => !this.isCreated(item)));
  /** What was sent last, and the items that one of the properties had before. */
  private sent?: { items: readonly ChosenItem[]; property: number; former: ReadonlySet<number> };

  constructor(private readonly proposal: () => readonly ChosenItem[] | undefined) {}

  isCreated(item: ChosenItem): boolean {
    return !!this.created()?.has(item);
  }

  /** Takes out this item and its equals. */
  remove(item: ChosenItem): void {
    const stays = (other: ChosenItem) => this.isCreated(other) || !areEqual(item, other);
    this.all.update((items) => items?.filter(stays));
  }

  async create(fieldsOf: (item: ChosenItem) => ItemFields = () => ({})): Promise<void> {
    const address_ids = (await this.client.getAddresses()).map(({ id }) => id);
    const send = async () => {
      const items = this.waiting();
      const property = address_ids[0]!;
      this.sent = { items, property, former: new Set((await this.itemsAt(property)).map(({ id }) => id)) };
      const room_objects = items.map((item) => ({ category_id: item.categoryId, ...fieldsOf(item) }));
      await this.roomObjects.createManyRoomObjects({ address_ids, room_objects });
      return items;
    };
    // After a lost answer, what was added to the list since is still to be sent.
    while (!this.created() || this.waiting().length) {
      const items = await this.steps.create('items', send, () => this.findSent());
      this.steps.forget('items');
      this.created.update((created) => new Set([...(created ?? []), ...items]));
    }
  }

  /** The back end creates all or nothing, so that one property tells. */
  private async findSent(): Promise<readonly ChosenItem[] | undefined> {
    if (!this.sent) return undefined;
    const { items, property, former } = this.sent;
    const added = (await this.itemsAt(property)).filter(({ id }) => !former.has(id));
    const categories = new Set(added.map(({ model }) => model.category.id));
    return items.every(({ categoryId }) => categories.has(categoryId)) ? items : undefined;
  }

  /** Past the cache. */
  private itemsAt(property: number) {
    return this.genome.roomsObjects(property).fetch();
  }
}

function areEqual(one: ChosenItem, other: ChosenItem): boolean {
  return (['categoryId', 'current', 'min', 'max'] as const).every((key) => one[key] === other[key]);
}
