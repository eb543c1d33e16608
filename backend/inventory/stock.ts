import { isDeepStrictEqual } from 'node:util';
import { now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { issueReportAttachments, linksTo } from '../records/issue-report.ts';
import {
  isLow,
  itemChanges,
  itemNamed,
  items,
  pastUpkeep,
  upkeep,
  type Item,
  type OfItem,
} from '../records/item.ts';
import type { JobToDo } from '../records/job-to-do.ts';
import { findJob, timeJob } from '../records/job.ts';
import { photoNotes } from '../records/photo-note.ts';
import { textNotes } from '../records/text-note.ts';
import { merge, type Change, type Kind, type Store, type Stored } from '../store.ts';
import { categoryById, categoryNamed } from './catalogue.ts';
import { startCounting, stopCounting } from './counting-cards.ts';
import { followCount } from './restocking-task.ts';
import { planUpkeep } from './upkeep.ts';

export type NewItem = Pick<Item, 'address_id' | 'category_id'> & Change<Omit<Item, 'consumable'>>;

/** The stock fields of every asset, whatever a request sends. New consumables start with them, too. */
const noStock = {
  min_quantity: null,
  current_quantity: null,
  max_quantity: null,
  opportunistic_quantity: null,
  min_restocking_price: null,
  max_restocking_price: null,
  where_to_order: null,
  delivery_timing_preference: null,
  restocking_notes: null,
  strategies: [],
  warehouse_room_object_id: null,
} satisfies Partial<Item>;

const changed = <T extends Item>(item: T, change: Change<Item>): T => ({
  ...item,
  ...merge<Item>(item, change),
  ...(!item.consumable && noStock),
});

export function addItem(backEnd: BackEnd, account: number, wanted: NewItem): Stored<Item> {
  const { store } = backEnd;
  const { name, consumable } = categoryById(wanted.category_id);
  const plain: Item = {
    address_id: wanted.address_id,
    name,
    consumable,
    category_id: wanted.category_id,
    model_id: null,
    characteristic_ids: [],
    installation_date: null,
    photo_url: null,
    custom_fields: {},
    ...noStock,
    counted_at: now(),
  };
  return store.transaction(() => {
    const item = store.create(items, account, changed(plain, wanted));
    planUpkeep(store, account, item);
    startCounting(store, account, item);
    if (isLow(item)) followCount(backEnd, account, item);
    return item;
  });
}

/** All changes of an item go through here. `by` is the first name that the item's history shows. */
export function changeItem(
  backEnd: BackEnd,
  account: number,
  before: Stored<Item>,
  change: Change<Item>,
  by: string,
): Stored<Item> {
  const { store } = backEnd;
  const item = changed(before, change);
  if (change.current_quantity !== undefined && by !== guest) {
    item.counted_at = now();
    store.update(items, account, item.id, { counted_at: item.counted_at });
  }
  const fields = (Object.keys(item) as (keyof Item)[]).filter(
    (field) => field !== 'counted_at' && !isDeepStrictEqual(before[field], item[field]),
  );
  if (!fields.length) return before;
  return store.transaction(() => {
    store.update(items, account, item.id, item);
    store.create(itemChanges, account, {
      address_id: item.address_id,
      room_object_id: item.id,
      data: Object.fromEntries(fields.map((field) => [field, [before[field], item[field]] as const])),
      by,
      created_at: now(),
    });
    if (fields.includes('strategies') || fields.includes('name')) {
      stopCounting(store, account, before);
      startCounting(store, account, item, before);
    }
    if (isLow(item) || isLow(before)) followCount(backEnd, account, item, before);
    return item;
  });
}

/** The consumable of a count: the item with this name, or the item that had this name before it was renamed. */
export function countedItem(
  store: Store,
  account: number,
  property: number,
  name: string,
): Stored<Item> | undefined {
  const item = itemNamed(store, account, property, name);
  if (item) return item;
  const renamed = store
    .where(itemChanges, account, 'address_id', property)
    .findLast(({ data }) => String(data['name']?.[0]).toLowerCase() === name.trim().toLowerCase());
  return renamed && store.get(items, account, renamed.room_object_id);
}

/** Sets a new count. If the item is still low once its task is done, a new task follows, even at the same count. */
function recount(
  backEnd: BackEnd,
  account: number,
  before: Stored<Item>,
  current_quantity: number,
  by: string,
): Stored<Item> {
  const item = changeItem(backEnd, account, before, { current_quantity }, by);
  if (isLow(item)) followCount(backEnd, account, item);
  return item;
}

/** Sets the count of the consumable with this name, or adds the consumable. */
export function countItem(
  backEnd: BackEnd,
  account: number,
  found: { address_id: number; name: string; category_id: number | null; count: number },
  by = 'Pro',
): Stored<Item> {
  const { address_id, name, category_id, count: current_quantity } = found;
  const item = countedItem(backEnd.store, account, address_id, name);
  if (item) return recount(backEnd, account, item, current_quantity, by);
  return addItem(backEnd, account, {
    address_id,
    name: name.trim(),
    current_quantity,
    category_id:
      category_id && categoryById(category_id).consumable ? category_id : categoryNamed('Other').id,
  });
}

/** The count in an answer to "Take Inventory". Null if the answer isn't a count. */
export const readCount = (answer: string | null): number | null =>
  answer !== null && /^\d{1,9}$/.test(answer) ? Number(answer) : null;

/** Takes over a count that the customer corrected or added on a job, unless the stock changed since the pro counted. */
export function correctCount(
  backEnd: BackEnd,
  account: number,
  { counts, address_id, job_id }: Pick<JobToDo, 'counts' | 'address_id' | 'job_id'>,
  answers: { before: string | null; after: string },
  by: string,
): void {
  const { store } = backEnd;
  const [before, count] = [readCount(answers.before), readCount(answers.after)];
  if (!counts || count === null || count === before) return;
  const item = countedItem(store, account, address_id, counts.name);
  const hasChanged =
    item &&
    (before === null ? isCountedSince(store, account, item, job_id) : item.current_quantity !== before);
  if (!hasChanged) countItem(backEnd, account, { ...counts, address_id, count }, by);
}

function isCountedSince(store: Store, account: number, item: Stored<Item>, job: number): boolean {
  const { start } = timeJob(store, account, findJob(store, account, job));
  return ofItem(store, account, item, itemChanges).some(
    ({ data, created_at }) => data['current_quantity'] && Date.parse(created_at) > start.toMillis(),
  );
}

const guest = 'Guest';

/**
 * Takes what one stay uses, in whole units, off the items that are counted automatically. Items that were counted or
 * added since the guest left keep their count.
 */
export function useUpForStay(backEnd: BackEnd, account: number, property: number, left: string): void {
  for (const item of backEnd.store.where(items, account, 'address_id', property)) {
    const amount = item.strategies.find((way) => way.type === 'auto')?.amount_per_reservation;
    if (!amount || item.current_quantity === null || item.counted_at > left) continue;
    recount(backEnd, account, item, Math.max(0, item.current_quantity - Math.ceil(amount)), guest);
  }
}

/** An item's records of one kind, the oldest first. */
export const ofItem = <T extends OfItem>(store: Store, account: number, item: Stored<Item>, kind: Kind<T>) =>
  store
    .where(kind, account, 'address_id', item.address_id)
    .filter(({ room_object_id }) => room_object_id === item.id);

export const notesOn = <T extends { type: string; object_id: number }>(
  store: Store,
  account: number,
  item: Stored<Item>,
  kind: Kind<T>,
) => store.list(kind, account).filter((note) => note.type === 'room_object' && note.object_id === item.id);

/** Removes an item and what belongs to it. The item's tasks stay, without the link. */
export function removeItem(backEnd: BackEnd, account: number, item: Stored<Item>, by: string): void {
  const { store } = backEnd;
  const removeAll = (kind: Kind<never>, records: { id: number }[]) => {
    for (const { id } of records) store.remove(kind, account, id);
  };
  store.transaction(() => {
    for (const kind of [upkeep, pastUpkeep, itemChanges] as Kind<OfItem>[]) {
      removeAll(kind, ofItem(store, account, item, kind));
    }
    removeAll(textNotes, notesOn(store, account, item, textNotes));
    removeAll(photoNotes, notesOn(store, account, item, photoNotes));
    removeAll(issueReportAttachments, linksTo(store, account, 'RoomObject', item.id));
    for (const other of store.list(items, account)) {
      if (other.warehouse_room_object_id !== item.id) continue;
      changeItem(backEnd, account, other, { warehouse_room_object_id: null }, by);
    }
    store.remove(items, account, item.id);
    stopCounting(store, account, item);
  });
}
