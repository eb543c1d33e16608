import { showCustomValues } from '../custom-values.ts';
import { users } from '../records/account.ts';
import { addresses, localTime } from '../records/address.ts';
import { issueReports } from '../records/issue-report.ts';
import {
  isLow,
  itemChanges,
  itemModels,
  items,
  type Item,
  type ItemModel,
  type OfItem,
} from '../records/item.ts';
import { photoNotes } from '../records/photo-note.ts';
import { textNotes } from '../records/text-note.ts';
import { find, type Shown } from '../resource.ts';
import type { Session } from '../session.ts';
import type { Kind, Stored } from '../store.ts';
import {
  categoryById,
  characteristicsOf,
  genericModelOf,
  maintenanceById,
  modelsOf,
  type Category,
} from './catalogue.ts';
import { showCountingLists, showStrategies } from './counting-cards.ts';
import { notesOn, ofItem } from './stock.ts';

/** A model of the catalogue, or one that the account has added. */
export const findModel = (session: Session, category: Category, id: number): Stored<ItemModel> | undefined =>
  modelsOf(category).find((model) => model.id === id) ?? session.get(itemModels, id);

export function showModel({ id, name, model, category_id, characteristic_ids }: Stored<ItemModel>): object {
  const category = categoryById(category_id);
  return {
    id,
    name,
    model,
    category,
    kind: model === null ? 'generic' : 'specific',
    characteristics: characteristicsOf(category).filter(({ id }) => characteristic_ids.includes(id)),
  };
}

export function modelOf(
  { category_id, model_id, characteristic_ids }: Item,
  session: Session,
): Stored<ItemModel> {
  const category = categoryById(category_id);
  const model = (model_id && findModel(session, category, model_id)) || genericModelOf(category);
  return characteristic_ids.length ? { ...model, characteristic_ids } : model;
}

export function showItem(item: Stored<Item>, session: Session): object {
  const { strategies, counted_at: _, ...fields } = item;
  return {
    ...fields,
    state: 'active',
    description: null,
    item_cost: null,
    model: showModel(modelOf(item, session)),
    low_quantity_alert: isLow(item),
    inventory_settings: { strategies: showStrategies(session, strategies) },
    custom_fields: showCustomValues(session, 'RoomObject', item),
  };
}

const historyOf = (item: Stored<Item>, { store, account }: Session): object[] =>
  ofItem(store, account.id, item, itemChanges)
    .reverse()
    .map(({ id, data, by, created_at }) => ({
      id,
      data,
      recorded_by: { first_name: by },
      local_change_date_and_time: {
        date: localTime(store, account.id, item.address_id, created_at).toFormat("yyyy-MM-dd'T'HH:mm:ss"),
      },
    }));

const showNotes = <T extends { type: string; object_id: number; created_by_id?: number }>(
  item: Stored<Item>,
  session: Session,
  kind: Kind<T>,
): object[] =>
  notesOn(session.store, session.account.id, item, kind).map((note) => {
    const author = session.get(users, note.created_by_id ?? 0);
    const user = author ? { first_name: author.first_name, last_name: author.last_name } : null;
    return { ...note, created_by_type: 'CustomerMember', user };
  });

/** What each include adds. */
const additions = {
  with_address_details: (item: Item, session: Session) => ({
    address: session.get(addresses, item.address_id),
  }),
  with_address_tasks: (item: Item, session: Session) => ({
    address_tasks: session.at(item.address_id, issueReports),
  }),
  with_change_history: (item: Stored<Item>, session: Session) => ({
    change_history: historyOf(item, session),
  }),
  with_address_task_lists: (_item: Item, session: Session) => ({
    address_task_lists: showCountingLists(session),
  }),
  text_notes: (item: Stored<Item>, session: Session) => ({ text_notes: showNotes(item, session, textNotes) }),
  photo_notes: (item: Stored<Item>, session: Session) => ({
    photo_notes: showNotes(item, session, photoNotes),
  }),
};

/** How items are sent with these includes. Most includes add a field with another name. */
export function shownItems(includes: string[]): Shown<Item> {
  const wanted = Object.entries(additions).filter(([name]) => includes.includes(name));
  return {
    view: (item, session) =>
      wanted.reduce(
        (shown, [, include]) => ({ ...shown, ...include(item, session) }),
        showItem(item, session),
      ),
    filters: { name_search: ({ name }, words) => name.toLowerCase().includes(words.join(',').toLowerCase()) },
  };
}

export const showUpkeep = (record: OfItem & { maintenance_id: number }, session: Session): object => ({
  ...record,
  maintenance: maintenanceById(record.maintenance_id),
  room_object: showItem(find(session, items, record.room_object_id), session),
});
