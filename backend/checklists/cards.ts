import { fail } from '../http.ts';
import { checklists, sections, toDos, type Checklist, type ToDo } from '../records/checklist.ts';
import { photoNotes, type PhotoNote } from '../records/photo-note.ts';
import { rooms } from '../records/room.ts';
import { textNotes, type TextNote } from '../records/text-note.ts';
import type { Session } from '../session.ts';
import type { Store, Stored } from '../store.ts';

/** A part of a checklist. The card of a room has the room's id: renaming or deleting one does the same to the other. */
export interface Card {
  id: number;
  name: string;
  type: 'room' | 'group';
  category: string;
  floor: number | null;
  address_id?: number;
}

export interface CardItems {
  tasks: (Stored<ToDo> & { photo_notes: Stored<PhotoNote>[] })[];
  notes: Stored<TextNote>[];
  photos: Stored<PhotoNote>[];
}

export function getCard(store: Store, account: number, id: number): Card | undefined {
  const section = store.get(sections, account, id);
  if (section) return { id, name: section.name, type: 'group', category: 'group', floor: null };
  const room = store.get(rooms, account, id);
  if (!room) return undefined;
  const { name, category, floor, address_id } = room;
  return { id, name, type: 'room', category, floor, address_id };
}

/** The card with this id, if the user sees it. Otherwise the call fails. */
export function findCard(session: Session, id: string | number): Card {
  const card = getCard(session.store, session.account.id, Number(id));
  return card && session.sees(card) ? card : fail(404, 'This card does not exist any more.');
}

export const cardsOf = (store: Store, account: number, list: Checklist): Card[] =>
  list.card_ids.flatMap((id) => getCard(store, account, id) ?? []);

/** Items that were never ordered come last: ids grow, and are greater than every position. */
export const orderOf = (item: { id: number; order?: number }): number => item.order ?? item.id;

const inOrder = <T extends { id: number; order?: number }>(items: readonly T[] = []): T[] =>
  items.toSorted((a, b) => orderOf(a) - orderOf(b));

/** Reads all the account's items once, and returns a function that gives the items of a card. */
export function itemsByCard(store: Store, account: number): (card: { id: number }) => CardItems {
  const tasks = Map.groupBy(store.list(toDos, account), ({ card_id }) => card_id);
  const notes = Map.groupBy(store.list(textNotes, account), ({ object_id }) => object_id);
  const photos = Map.groupBy(store.list(photoNotes, account), ({ object_id }) => object_id);
  return ({ id }) => ({
    tasks: inOrder(tasks.get(id)).map((toDo) => ({ ...toDo, photo_notes: photos.get(toDo.id) ?? [] })),
    notes: inOrder(notes.get(id)),
    photos: inOrder(photos.get(id)),
  });
}

export function addList(
  store: Store,
  account: number,
  list: Pick<Checklist, 'title'> & Partial<Checklist>,
): Stored<Checklist> {
  return store.create(checklists, account, {
    description: null,
    before_after_photos_state: 'inactive',
    block_complete_on_missing_fields: false,
    default_keys: [],
    card_ids: [],
    ...list,
  });
}

export type NewToDo = Pick<ToDo, 'title'> & Partial<Omit<ToDo, 'card_id'>>;

export function addToDo(store: Store, account: number, card_id: number, toDo: NewToDo): Stored<ToDo> {
  return store.create(toDos, account, {
    note: null,
    is_important: false,
    estimated_time: 0,
    task_type: 'cleaning',
    options: [],
    counts: null,
    ...toDo,
    card_id,
  });
}

export function removeToDo(store: Store, account: number, id: number): void {
  store.transaction(() => {
    for (const photo of store.list(photoNotes, account)) {
      if (photo.object_id === id) store.remove(photoNotes, account, photo.id);
    }
    store.remove(toDos, account, id);
  });
}

export function removeList(store: Store, account: number, list: Stored<Checklist>): void {
  store.transaction(() => {
    store.remove(checklists, account, list.id);
    removeUnused(store, account, cardsOf(store, account, list));
  });
}

export function takeOffList(store: Store, account: number, list: Stored<Checklist>, card: Card): void {
  store.transaction(() => {
    const card_ids = list.card_ids.filter((id) => id !== card.id);
    store.update(checklists, account, list.id, { card_ids });
    removeUnused(store, account, [card]);
  });
}

/** Deletes sections that are on no list any more, with their items. Rooms stay, with their to-dos. */
function removeUnused(store: Store, account: number, cards: readonly Card[]): void {
  const used = new Set(store.list(checklists, account).flatMap(({ card_ids }) => card_ids));
  const itemsOf = itemsByCard(store, account);
  for (const card of cards) {
    if (card.type === 'room' || used.has(card.id)) continue;
    const { tasks, notes, photos } = itemsOf(card);
    for (const { id } of [...photos, ...tasks.flatMap(({ photo_notes }) => photo_notes)]) {
      store.remove(photoNotes, account, id);
    }
    for (const { id } of tasks) store.remove(toDos, account, id);
    for (const { id } of notes) store.remove(textNotes, account, id);
    store.remove(sections, account, card.id);
  }
}

/** Copies a list for one property. The copy is not a default. */
export function copyList(
  store: Store,
  account: number,
  list: Checklist,
  address_id: number,
): Stored<Checklist> {
  const cards = cardsOf(store, account, list);
  if (cards.some(({ type }) => type === 'room')) {
    fail(422, 'Action not allowed. The Task List has rooms associated!');
  }
  const itemsOf = itemsByCard(store, account);
  const anew = <T extends { id: number; order?: number }>({ id, ...item }: T) => ({
    order: id,
    ...item,
  });
  return store.transaction(() => {
    const card_ids = cards.map((card) => {
      const { id: object_id } = store.create(sections, account, { name: card.name });
      const { tasks, notes, photos } = itemsOf(card);
      for (const { photo_notes, ...toDo } of tasks) {
        const { id } = addToDo(store, account, object_id, anew(toDo));
        for (const photo of photo_notes) store.create(photoNotes, account, { ...anew(photo), object_id: id });
      }
      for (const note of notes) store.create(textNotes, account, { ...anew(note), object_id });
      for (const photo of photos) store.create(photoNotes, account, { ...anew(photo), object_id });
      return object_id;
    });
    const { title, description, before_after_photos_state } = list;
    return addList(store, account, { title, description, before_after_photos_state, address_id, card_ids });
  });
}

/** Puts the `named` ids into their new order. The other ids keep their places in `all`. */
export function reordered(all: readonly number[], named: readonly number[], refusal: string): number[] {
  const moved = new Set(named);
  if (named.some((id) => !all.includes(id))) fail(422, refusal);
  const queue = [...moved];
  return all.map((id) => (moved.has(id) ? (queue.shift() ?? id) : id));
}

const itemKinds = { task: toDos, note: textNotes, photo: photoNotes };

export function orderItems(
  store: Store,
  account: number,
  card: Card,
  named: readonly { type: keyof typeof itemKinds; id: number }[],
): void {
  const { tasks, notes, photos } = itemsByCard(store, account)(card);
  const types = new Map<number, keyof typeof itemKinds>([
    ...tasks.map(({ id }) => [id, 'task'] as const),
    ...notes.map(({ id }) => [id, 'note'] as const),
    ...photos.map(({ id }) => [id, 'photo'] as const),
  ]);
  const refusal = 'This item is not on this card.';
  if (named.some(({ type, id }) => types.get(id) !== type)) fail(422, refusal);
  const idsOf = (items: readonly { id: number }[]) => items.map(({ id }) => id);
  const ids = reordered(idsOf(inOrder([...tasks, ...notes, ...photos])), idsOf(named), refusal);
  store.transaction(() => {
    for (const [id, type] of types) {
      const { name } = itemKinds[type];
      store.update<{ order: number }>({ name }, account, id, { order: ids.indexOf(id) });
    }
  });
}
