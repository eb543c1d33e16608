/*
 * Builds what the API sends for items, their models and their maintenances out of the stored
 * records. `showItem` makes the basic view, with the model worked out by `modelOf` and shaped by
 * `showModel`. `shownItems` wraps it for a request, adding just the parts that its includes ask
 * for, such as notes or the change history. `findModel` also serves the input side, which checks
 * model ids with it.
 */
import type { GenomeCategory, ObjectModel } from '../../src/models/genome-category.ts';
import type { Authored, RoomObject, RoomObjectChange } from '../../src/models/room-object.ts';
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
import { categoryById, characteristicsOf, genericModelOf, maintenanceById, modelsOf } from './catalogue.ts';
import { showCountingLists, showStrategies } from './counting-cards.ts';
import { notesOn, ofItem } from './stock.ts';

/** A model of the catalogue, or one that the account has added. */
export const findModel = (
  session: Session,
  category: GenomeCategory,
  id: number,
): Stored<ItemModel> | undefined =>
  modelsOf(category).find((model) => model.id === id) ?? session.get(itemModels, id);

/**
 * A `model` of null marks a generic model, the same test by which `readItem` decides to store no
 * model id. The characteristics come in the catalogue's order, and ids that the category doesn't
 * have drop out.
 */
export function showModel({
  id,
  name,
  model,
  category_id,
  characteristic_ids,
}: Stored<ItemModel>): ObjectModel {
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
  // Falls back to the category's generic model both when the item has no model and when its model
  // can't be found, so callers can rely on getting one.
  const model = (model_id && findModel(session, category, model_id)) || genericModelOf(category);
  // The item's own characteristics replace the model's, they don't add to them; an empty list
  // means that the model's apply. The copy matters, because writing to `model` itself would change
  // it for other items that share it.
  return characteristic_ids.length ? { ...model, characteristic_ids } : model;
}

export function showItem(item: Stored<Item>, session: Session): RoomObject {
  // `strategies` is taken out because it is sent inside `inventory_settings`, the shape in which
  // `itemFields` reads it. `counted_at` is left out of the view: it serves to tell whether a count
  // is newer than a guest's departure.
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

/**
 * `ofItem` gives the oldest change first, so this sends the newest first. Times are written in the
 * property's local time without an offset, like 2024-05-03T14:30:00.
 */
const historyOf = (item: Stored<Item>, { store, account }: Session) =>
  ofItem(store, account.id, item, itemChanges)
    .reverse()
    .map(({ data, by, created_at }): RoomObjectChange => ({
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
) =>
  notesOn(session.store, session.account.id, item, kind).map((note) => {
    const { created_by_id } = note;
    // A note without an author looks up id 0. If no user is found, the note is still sent, with
    // `user` as null.
    const author = session.get(users, created_by_id ?? 0);
    const by = {
      created_by_type: 'CustomerMember',
      created_by_id,
      user: author ? { first_name: author.first_name, last_name: author.last_name } : null,
    } satisfies Partial<Authored>;
    return { ...note, ...by };
  });

/** What each include adds. */
const additions: Record<string, (item: Stored<Item>, session: Session) => Partial<RoomObject>> = {
  with_address_details: (item, session) => ({ address: session.get(addresses, item.address_id) }),
  with_address_tasks: (item, session) => ({ address_tasks: session.at(item.address_id, issueReports) }),
  with_change_history: (item, session) => ({ change_history: historyOf(item, session) }),
  // Depends on the session alone, so the items of one answer get the same lists.
  with_address_task_lists: (_item, session) => ({ address_task_lists: showCountingLists(session) }),
  text_notes: (item, session) => ({ text_notes: showNotes(item, session, textNotes) }),
  photo_notes: (item, session) => ({ photo_notes: showNotes(item, session, photoNotes) }),
};

/** How items are sent with these includes. Most includes add a field with another name. */
export function shownItems(includes: string[]): Shown<Item> {
  // Goes through `additions` rather than through the includes, so an unknown include is ignored
  // and a repeated one runs once.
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

/**
 * Fits both planned and past maintenances, as either has an item and a `maintenance_id`. The item
 * comes in its basic view, without includes.
 */
export const showUpkeep = <T extends OfItem & { maintenance_id: number }>(record: T, session: Session) => ({
  ...record,
  maintenance: maintenanceById(record.maintenance_id),
  room_object: showItem(find(session, items, record.room_object_id), session),
});
