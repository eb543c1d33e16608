/*
 * Writes items to a sheet and reads an edited sheet back as their new state. An import compares
 * each row with the cells that an export would write now, so only edited cells count as changes.
 * It pairs rows with items first, then changes or adds items row by row, and last removes unpaired
 * ones.
 */
import type { BackEnd } from '../http.ts';
import { categories, categoryById } from '../inventory/catalogue.ts';
import { itemFields } from '../inventory/item-input.ts';
import { addItem, changeItem, removeItem } from '../inventory/stock.ts';
import { items, type Item } from '../records/item.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { propertyCells, propertyOf } from './property-cells.ts';
import { cellsOf, pairRows, readChange, readSheet, refuse, writeSheet, type Row } from './sheet.ts';

const fields = itemFields.pick({
  name: true,
  current_quantity: true,
  min_quantity: true,
  max_quantity: true,
  opportunistic_quantity: true,
  min_restocking_price: true,
  max_restocking_price: true,
  delivery_timing_preference: true,
  restocking_notes: true,
  installation_date: true,
});
/**
 * An import needs all these columns, so a sheet without a newly added field is refused.
 */
const columns = ['id', 'property_id', 'property', 'type', 'category', ...fields.keyof().options] as const;

const typeOf = ({ consumable }: { consumable: boolean }) => (consumable ? 'consumable' : 'asset');

function itemCells(session: Session) {
  const property = propertyCells(session);
  return (item: Stored<Item>) =>
    cellsOf(columns, {
      ...item,
      ...property(item.address_id),
      type: typeOf(item),
      category: categoryById(item.category_id).name,
    });
}

export const exportInventory = (session: Session): string[] =>
  writeSheet(columns, session.list(items).map(itemCells(session)));

/** Replaces the items of the file's properties, or of all. Items that stay keep model, photo, notes and history. */
export function importInventory(
  backEnd: BackEnd,
  session: Session,
  text: string,
  { update_all_addresses }: { update_all_addresses: boolean },
): void {
  const [account, by] = [session.account.id, session.user.first_name];
  const rows = readSheet(columns, text);
  const [before, toCells] = [session.list(items), itemCells(session)];
  // Both keys include property, type and category, so a row that edits one of these loses its
  // item. If item 7 moves from property 3 to 4, a new item is added at 4, unless one there matches
  // by name.
  const pairs = pairRows(rows, before, toCells, [
    ['id', 'property_id', 'type', 'category'],
    ['name', 'property_id', 'type', 'category'],
  ]);

  const onSheet = new Set<number>();
  for (const row of rows) {
    const [item, address_id] = [pairs.get(row), propertyOf(session, row)];
    const change = readChange(row, item && toCells(item), fields);
    if (item) changeItem(backEnd, account, item, change, by);
    else addItem(backEnd, account, { ...change, address_id, category_id: categoryOf(row) });
    onSheet.add(address_id);
  }
  const kept = new Set(pairs.values());
  // `before` was listed ahead of the additions, so new items are never removed here. A sheet
  // without rows removes nothing, unless `update_all_addresses` is set.
  for (const item of before) {
    const isReplaced = update_all_addresses || onSheet.has(item.address_id);
    if (isReplaced && !kept.has(item)) removeItem(backEnd, account, item, by);
  }
}

/**
 * Ignores case and outer spaces. With an empty type, the first category of that name wins.
 */
function categoryOf(row: Row<'type' | 'category'>): number {
  const [type, name] = [row.cells.type, row.cells.category].map((cell) => cell.trim().toLowerCase());
  const category = categories.find(
    (known) => known.name.toLowerCase() === name && (!type || typeOf(known) === type),
  );
  return category?.id ?? refuse(row, 'This category does not exist.');
}
