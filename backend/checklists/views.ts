import type { ToDoOption } from '../../src/models/job-to-do-room.ts';
import type { CountedItem, ToDo, ToDoCard } from '../../src/models/to-do-card.ts';
import type { DefaultListSetting, ToDoList } from '../../src/models/to-do-list.ts';
import type { Checklist, Counted } from '../records/checklist.ts';
import { modelOf, showModel } from '../inventory/views.ts';
import { items } from '../records/item.ts';
import { cleaning } from '../records/service.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { cardsOf, itemsByCard, orderOf, type Card, type CardItems } from './cards.ts';
import { readKey } from './defaults.ts';

export const propertiesOf = ({ address_id }: Checklist, session: Session): number[] =>
  address_id ? [address_id] : [...session.properties];

export function showList(list: Stored<Checklist>, session: Session): ToDoList {
  const { id, title, description, before_after_photos_state, block_complete_on_missing_fields } = list;
  return {
    id,
    title,
    description,
    before_after_photos_state,
    block_complete_on_missing_fields,
    default_list_settings: list.default_keys.flatMap((key): DefaultListSetting[] => {
      const { service, ...place } = readKey(key);
      const work = key === list.unchosen_key ? cleaning : service;
      return session.sees(place) ? [{ key, service_name: work?.name ?? null }] : [];
    }),
    address_id: list.address_id ?? null,
    address_ids: propertiesOf(list, session),
  };
}

export function showCards(list: Checklist, session: Session): ToDoCard[] {
  const { store, account } = session;
  const itemsOf = itemsByCard(store, account.id);
  return cardsOf(store, account.id, list)
    .filter((card) => session.sees(card))
    .map((card) => showCard(card, itemsOf(card), session));
}

export function showCard(
  { id, name, type, category, floor }: Card,
  { tasks, notes, photos }: CardItems,
  session: Session,
): ToDoCard {
  return {
    id,
    name,
    type,
    category,
    floor,
    tasks: tasks.map((toDo) => showToDo(toDo, session)),
    notes: notes.map(withOrder),
    photos: photos.map(withOrder),
  };
}

export const withOrder = <T extends { id: number; order?: number }>(item: T) => ({
  ...item,
  order: orderOf(item),
});

export function showToDo(toDo: CardItems['tasks'][number], session: Session): ToDo {
  const { card_id, counts, id, title, note, is_important, estimated_time, task_type, photo_notes } = toDo;
  return {
    id,
    title,
    note,
    is_important,
    estimated_time,
    task_type,
    order: orderOf(toDo),
    photo_notes,
    options: toDo.options.map((field, position): ToDoOption => ({
      id: position + 1,
      required: false,
      allowed_values: [],
      ...field,
    })),
    room_object: counts && showCounted(counts, session),
    address_room_id: card_id,
    address_room_ids: [card_id],
  };
}

function showCounted({ name, category_id, item_id }: Counted, session: Session): CountedItem {
  const item = item_id === null ? undefined : session.get(items, item_id);
  return {
    id: item?.id ?? null,
    name,
    genome_category_id: category_id,
    min_quantity: item?.min_quantity ?? null,
    model: item ? showModel(modelOf(item, session)) : null,
  };
}
