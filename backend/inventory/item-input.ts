/*
 * Turns what a request sends for an inventory item into a change to that item. The zod schemas
 * work first and judge values on their own: `itemFields` converts numbers, dates and blank text.
 * `readItem` takes their output and checks what depends on the session or the category, such as
 * models, characteristics and the item to pull from, and stops with a 422 at the first mismatch.
 * Undefined and null differ throughout: undefined means that the input did not name a field, null
 * that it was emptied.
 */
import { DateTime } from 'luxon';
import { z } from 'zod';
import type { GenomeCategory } from '../../src/models/genome-category.ts';
import { mergeCustomValues } from '../custom-values.ts';
import { customFields, fail, id, text, requiredName } from '../http.ts';
import { items, type Item } from '../records/item.ts';
import { sources } from '../records/source.ts';
import type { Session } from '../session.ts';
import type { Change } from '../store.ts';
import { categoryById, characteristicsOf, genericModelOf } from './catalogue.ts';
import { checkCards } from './counting-cards.ts';
import { findModel } from './views.ts';

/** Forms send numbers as text. */
function readNumber(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  // Blank text has to become null here, because `Number('')` is 0 and an emptied field would then
  // read as a count of zero. Text such as "abc" becomes NaN, which `z.number` refuses with the
  // caller's message.
  return value.trim() ? Number(value) : null;
}
/**
 * `optional` sits outside the conversion, so a field that was not sent stays undefined, while " "
 * gives null and "12" gives 12.
 */
const numberFromZero = (number: z.ZodNumber, message: string) =>
  z.preprocess(readNumber, number.min(0, message).nullable()).optional();

const noCount = 'A quantity must be a whole number from 0 up.';
const noPrice = 'A price must be a number from 0 up.';
const noAmount = 'The amount per reservation must be a number from 0 up.';
const quantity = numberFromZero(z.number(noCount).int(noCount), noCount);
const price = numberFromZero(z.number(noPrice), noPrice);
const words = text.transform((value) => value.trim() || null).nullish();

/**
 * Rewrites 03/09/2024 as 2024-03-09. Text that Luxon can't read goes on unchanged, so a date that
 * is already ISO passes the next check and 02/30/2024 fails it.
 */
const installationDate = text
  .transform((date) => DateTime.fromFormat(date, 'MM/dd/yyyy').toISODate() ?? date)
  .pipe(z.iso.date('The installation date is not valid.'));

/**
 * An `auto` strategy without an amount gets null, and `useUpForStay` then leaves the item's count
 * alone.
 */
const strategy = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('auto'),
    amount_per_reservation: numberFromZero(z.number(noAmount), noAmount).default(null),
  }),
  z.object({
    type: z.literal('task'),
    inventory_type: z.literal('count_remaining').default('count_remaining'),
    address_task_lists: z.array(z.object({ address_task_list_id: id, address_task_group_ids: z.array(id) })),
  }),
]);

export const itemName = requiredName('Please enter a name.');

export const itemFields = z.object({
  name: itemName.optional(),
  model_id: id.nullish(),
  characteristic_ids: z.array(id).nullish(),
  installation_date: installationDate.nullish(),
  photo_url: words,
  min_quantity: quantity,
  current_quantity: quantity,
  max_quantity: quantity,
  opportunistic_quantity: quantity,
  min_restocking_price: price,
  max_restocking_price: price,
  where_to_order: words,
  delivery_timing_preference: z.enum(['Between guest stays', 'As soon as possible']).nullish(),
  restocking_notes: words,
  inventory_settings: z.object({ strategies: z.array(strategy).max(2) }).nullish(),
  warehouse_room_object_id: id.nullish(),
  custom_fields: customFields,
});

/** The changes to an item. Everything that the input names must belong to the account. */
export function readItem(
  session: Session,
  item: Pick<Item, 'category_id'> & Partial<Item> & { id?: number },
  { characteristic_ids, inventory_settings, custom_fields, ...input }: z.output<typeof itemFields>,
): Change<Item> {
  const category = categoryById(item.category_id);
  const { model_id, where_to_order, warehouse_room_object_id: warehouse } = input;
  const model = model_id ? findModel(session, category, model_id) : undefined;
  // `findModel` also finds the account's own models, whatever their category, so the category is
  // compared here. An unknown id gives no model and fails the same test.
  if (model_id && model?.category_id !== category.id) fail(422, 'This model is not one of this category.');
  checkCharacteristics(category, characteristic_ids ?? []);
  checkCards(session, inventory_settings?.strategies ?? []);
  // Skips unchanged values: they may name something that this user doesn't see.
  if (where_to_order && where_to_order !== item.where_to_order) checkShop(session, where_to_order);
  if (warehouse && warehouse !== item.warehouse_room_object_id) checkWarehouse(session, item.id, warehouse);

  // An item on the generic model stores null, so its `model_id` is compared as the generic model's
  // id. Sending that id for such an item is no new model and keeps its characteristics. A really
  // new model empties them unless the input brings its own, as the old ones belonged to the old
  // model.
  const hasNewModel = model_id !== undefined && model_id !== (item.model_id ?? genericModelOf(category).id);
  return {
    ...input,
    name: input.name ?? item.name ?? model?.name,
    model_id: model?.model === null ? null : model_id,
    characteristic_ids: characteristic_ids ?? (hasNewModel || characteristic_ids === null ? [] : undefined),
    strategies: inventory_settings === null ? [] : inventory_settings?.strategies,
    custom_fields: mergeCustomValues(session, 'RoomObject', item.custom_fields ?? {}, custom_fields),
  };
}

export function checkCharacteristics(category: GenomeCategory, ids: number[]): void {
  const known = characteristicsOf(category).map(({ id }) => id);
  if (ids.some((id) => !known.includes(id))) fail(422, 'This characteristic is not one of this category.');
}

function checkShop(session: Session, whereToOrder: string): void {
  // Only text that starts with "integration:" names a source, so "integration:12" looks up source
  // 12. Other text, such as a shop's name, is accepted as it is.
  const source = /^integration:(.*)/.exec(whereToOrder)?.[1];
  if (source !== undefined && !session.get(sources, Number(source) || 0)) {
    fail(422, 'This integration does not exist any more.');
  }
}

function checkWarehouse(session: Session, item: number | undefined, warehouse: number): void {
  // A new item has no id yet, so `item` is undefined and this can't match.
  if (warehouse === item) fail(422, 'An item cannot pull from itself.');
  if (!session.get(items, warehouse)?.consumable) fail(422, 'The item to pull from does not exist any more.');
}
