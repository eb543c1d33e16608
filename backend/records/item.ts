import { kind, type Store } from '../store.ts';
import type { CustomValues } from './custom-field.ts';

/** A way in which the count of a consumable is kept up to date. */
export type Strategy =
  | { type: 'auto'; amount_per_reservation: number | null }
  | {
      type: 'task';
      inventory_type: 'count_remaining';
      address_task_lists: { address_task_list_id: number; address_task_group_ids: number[] }[];
    };

/** Something in a property: an asset that is maintained, or a consumable that is restocked. */
export interface Item {
  address_id: number;
  name: string;
  /** As its category says. */
  consumable: boolean;
  category_id: number;
  /** Null for the generic model. */
  model_id: number | null;
  /** Without any, those of the model hold. */
  characteristic_ids: number[];
  installation_date: string | null;
  photo_url: string | null;
  custom_fields: CustomValues;

  // Of consumables only.
  min_quantity: number | null;
  current_quantity: number | null;
  /** When somebody last counted it, also to the same number. */
  counted_at: string;
  max_quantity: number | null;
  opportunistic_quantity: number | null;
  /** Dollars. */
  min_restocking_price: number | null;
  max_restocking_price: number | null;
  where_to_order: string | null;
  delivery_timing_preference: string | null;
  restocking_notes: string | null;
  strategies: Strategy[];
  warehouse_room_object_id: number | null;
}

export const items = kind<Item>('item');

/** What nobody has counted yet counts as none. */
export const isLow = ({ current_quantity, min_quantity }: Item): boolean =>
  (current_quantity ?? 0) < (min_quantity ?? 0);

/** The consumable of this name at a property, however its letters are cased. */
export const itemNamed = (store: Store, account: number, property: number, name: string) =>
  store
    .where(items, account, 'address_id', property)
    .find((item) => item.consumable && item.name.toLowerCase() === name.trim().toLowerCase());

export interface ItemModel {
  category_id: number;
  name: string;
  /** The model number, or what was typed for it. */
  model: string | null;
  characteristic_ids: number[];
}

/** The models that an account has added. Those of the catalogue are no records. */
export const itemModels = kind<ItemModel>('item-model');

export interface OfItem {
  address_id: number;
  room_object_id: number;
}

export interface ItemChange extends OfItem {
  data: Record<string, readonly [before: unknown, after: unknown]>;
  /** The first name of who made it. */
  by: string;
  created_at: string;
}

export const itemChanges = kind<ItemChange>('item-change');

/** When an asset is next due for one of the maintenances of its category. */
export interface Upkeep extends OfItem {
  maintenance_id: number;
  next_due_date: string;
  last_maintenance_at: string | null;
}

export const upkeep = kind<Upkeep>('upkeep');

/** A maintenance that was done or left out. */
export interface PastUpkeep extends OfItem {
  maintenance_id: number;
  status: 'completed' | 'skipped';
  due_date: string;
  maintained_at: string;
}

export const pastUpkeep = kind<PastUpkeep>('past-upkeep');
