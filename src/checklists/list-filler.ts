import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { isNotFound, missingRecord } from '~/core/http/api-error';
import type { TaskCategoryOption, ToDo, ToDoBody, ToDoCard } from '~/models/to-do-card';
import { type CardItem, type ItemRef, captionOf, itemsOf } from './card-items';
import type { ChecklistTemplate } from './checklist-template';
import { ListCreation } from './list-creation';
import { type ListAt, type NewList, ToDosProvider } from './shared/to-dos-provider';
import { storedFieldBody } from './to-do-fields';

/** The content for a new list. */
interface Source extends Omit<NewList, 'title'> {
  /** Each source has its own key. */
  key: string;
  /** The title with this number, from 1 on. The first free title is taken. */
  title: (number: number) => string;
  cards: readonly Pick<ToDoCard, 'id' | 'name' | 'tasks' | 'notes' | 'photos'>[];
}

/** What has been made so far, for the next press. */
interface Progress {
  creation: ListCreation;
  steps: Steps;
  /** The copies that the new list already has, by `keyOf`. */
  made: Set<string>;
  listId?: number;
}

interface Filling extends ListAt, Pick<Progress, 'steps' | 'made'> {
  catalogue: readonly TaskCategoryOption[];
}

const ITEMS_AT_ONCE = 2;

/**
 * Makes a list from a template or another list, and resolves with its id. After a failure, the next call for the same
 * source completes the list.
 */
@Injectable({ providedIn: 'root' })
export class ListFiller {
  private readonly toDos = inject(ToDosProvider);
  private readonly queries = inject(QueryClient);

  private readonly unfinished = new Map<string, Progress>();

  fromTemplate({ id, name, description, cards }: ChecklistTemplate, addressId: number): Promise<number> {
    const source: Source = {
      key: `template ${id}`,
      title: (number) => (number === 1 ? name : `${name} ${number}`),
      description,
      before_after_photos_state: 'inactive',
      cards: cards.map(({ name, items }, id) => ({
        id,
        name,
        tasks: items.map((item, id) => ({ id, ...item })),
        notes: [],
        photos: [],
      })),
    };
    return this.fill(source, addressId);
  }

  /** Copies the list as it is now. The copy is no default, and does not require its custom fields. */
  async copy(listId: number, addressId: number): Promise<number> {
    const lists = await this.queries.fetch(this.toDos.allLists, 0);
    const list = lists.find(({ id }) => id === listId);
    if (!list) throw missingRecord();
    const source: Source = {
      key: `list ${list.id}`,
      // Not translated: the title is stored.
      title: (number) => (number === 1 ? `${list.title} (Copy)` : `${list.title} (Copy ${number})`),
      description: list.description ?? '',
      before_after_photos_state: list.before_after_photos_state ?? 'inactive',
      cards: await this.queries.fetch(this.toDos.getListDetail(listId), 0),
    };
    return this.fill(source, addressId);
  }

  private async fill(source: Source, addressId: number): Promise<number> {
    const hasFields = source.cards.some(({ tasks }) => tasks.some(({ options }) => options?.length));
    const catalogue = hasFields ? await this.queries.fetch(this.toDos.taskCategoryOptions) : [];
    const filling = { ...(await this.begin(source)), addressId, catalogue };
    try {
      for (const card of source.cards) await this.addCard(card, filling);
    } catch (error) {
      // Starts anew at the next press: part of the unfinished list was deleted.
      if (isNotFound(error)) this.unfinished.delete(source.key);
      throw error;
    }
    this.unfinished.delete(source.key);
    return filling.listId;
  }

  private async begin({ key, title, description, before_after_photos_state }: Source) {
    const lists = await this.queries.fetch(this.toDos.allLists);
    const begunId = this.unfinished.get(key)?.listId;
    if (begunId && !lists.some(({ id }) => id === begunId)) this.unfinished.delete(key);
    const progress: Progress = this.unfinished.get(key) ?? {
      creation: new ListCreation(this.toDos, this.queries),
      steps: new Steps(),
      made: new Set(),
    };
    this.unfinished.set(key, progress);

    const { id: listId } = await progress.creation.create((former) => {
      const taken = new Set(former.map((list) => list.title.toLowerCase()));
      let number = 1;
      while (taken.has(title(number).toLowerCase())) number++;
      return { title: title(number), description, before_after_photos_state };
    });
    return Object.assign(progress, { listId });
  }

  private async addCard(source: Source['cards'][number], filling: Filling): Promise<void> {
    const { steps, listId } = filling;
    const step = `card ${source.id}`;
    const card = await steps.run(step, () => this.toDos.addGroup(source.name));
    await steps.run(`${step} on list`, () => this.toDos.updateGroup(listId, card));

    const items = itemsOf(source);
    const added: ItemRef[] = [];
    for (let first = 0; first < items.length; first += ITEMS_AT_ONCE) {
      const batch = items.slice(first, first + ITEMS_AT_ONCE).map(async (item) => ({
        type: item.type,
        id: await this.addItem(item, card.id, filling),
      }));
      added.push(...(await Promise.all(batch)));
    }
    if (added.length < 2) return;
    await steps.runFor(`${step} order`, added, () => this.toDos.setItemsDisplayOrder(listId, card.id, added));
  }

  private async addItem(item: CardItem, cardId: number, filling: Filling): Promise<number> {
    const id = await this.addOnce(item, { cardId }, filling, () => this.create(item, cardId, filling));
    for (const photo of photosOf(item)) {
      await this.addOnce(photo, { cardId, toDoId: id }, filling, () =>
        this.toDos.addGroupTaskPhotoNote(filling.listId, id, photo.record.photo_url, captionOf(photo.record)),
      );
    }
    return id;
  }

  /** Copies `item` to a card or a to-do of the new list, but only once. Resolves with the copy's id. */
  private addOnce(
    item: CardItem,
    { cardId, toDoId }: { cardId: number; toDoId?: number },
    { steps, made, listId }: Filling,
    add: () => Promise<{ id: number }>,
  ): Promise<number> {
    const claim = ({ id }: { id: number }) => {
      made.add(keyOf({ type: item.type, id }));
      return id;
    };
    return steps.create(
      `${keyOf(item)} on ${cardId} ${toDoId ?? ''}`,
      async () => claim(await add()),
      async () => {
        const cards = await this.queries.fetch(this.toDos.getListDetail(listId), 0);
        const items = cards.filter(({ id }) => id === cardId).flatMap(itemsOf);
        const held: CardItem[] = toDoId ? items.filter(({ id }) => id === toDoId).flatMap(photosOf) : items;
        const arrived = held.find(
          (other) => other.type === item.type && textOf(other) === textOf(item) && !made.has(keyOf(other)),
        );
        return arrived && claim(arrived);
      },
    );
  }

  private async create(
    { type, record }: CardItem,
    cardId: number,
    filling: Filling,
  ): Promise<{ id: number }> {
    const { listId, catalogue } = filling;
    if (type === 'note') return this.toDos.addRoomNote(listId, cardId, record.body);
    if (type === 'photo')
      return this.toDos.addGroupPhotoNote(listId, cardId, record.photo_url, captionOf(record));
    const [toDo] = await this.toDos.addToDo(filling, [cardId], bodyOf(record, catalogue));
    if (!toDo) throw new Error('Something went wrong. Please Try again');
    return toDo;
  }
}

const keyOf = ({ type, id }: ItemRef): string => `${type} ${id}`;

const textOf = ({ type, record }: CardItem): string =>
  type === 'task' ? record.title : type === 'note' ? record.body : record.photo_url;

const photosOf = (item: CardItem) =>
  ((item.type === 'task' && item.record.photo_notes) || []).map((record) => ({
    type: 'photo' as const,
    id: record.id,
    record,
  }));

function bodyOf(toDo: ToDo, catalogue: readonly TaskCategoryOption[]): ToDoBody {
  const item = toDo.room_object;
  return {
    title: toDo.title,
    note: toDo.note ?? '',
    estimated_time: toDo.estimated_time ?? 0,
    is_important: toDo.is_important ?? false,
    task_category_options: (toDo.options ?? []).map((option) => storedFieldBody(option, catalogue)),
    task_type: toDo.task_type || 'cleaning',
    ...(item && { room_object: { name: item.name, genome_category_id: item.genome_category_id } }),
  };
}
