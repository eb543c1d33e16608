import { kind, type Store } from '../store.ts';
import type { CustomValues } from './custom-field.ts';

/** A way to keep the count of a consumable up to date. */
export type Strategy =
  | { type: 'auto'; amount_per_reservation: number | null }
  | {
      type: 'task';
      inventory_type: 'count_remaining';
      address_task_lists: { address_task_list_id: number; address_task_group_ids: number[] }[];
    };

/** Something at a property: an asset that needs maintenance, or a consumable that is restocked. */
export interface Item {
  address_id: number;
  name: string;
  /** Whether the category is for consumables. */
  consumable: boolean;
  category_id: number;
  /** Null for the generic model. */
  model_id: number | null;
  /** If empty, the model's characteristics apply. */
  characteristic_ids: number[];
  installation_date: string | null;
  photo_url: string | null;
  custom_fields: CustomValues;

  // Only consumables have quantities.
  min_quantity: number | null;
  current_quantity: number | null;
  /** When somebody last counted the item, even if the number stayed the same. */
  counted_at: string;
  max_quantity: number | null;
  opportunistic_quantity: number | null;
  /** In dollars. */
  min_restocking_price: number | null;
  max_restocking_price: number | null;
  where_to_order: string | null;
  delivery_timing_preference: string | null;
  restocking_notes: string | null;
  strategies: Strategy[];
  warehouse_room_object_id: number | null;
}

export const items = kind<Item>('item');

/** An item that nobody has counted yet counts as 0. */
export const isLow = ({ current_quantity, min_quantity }: Item): boolean =>
  (current_quantity ?? 0) < (min_quantity ?? 0);

/** The consumable with this name at a property, in upper or lower case. */
export const itemNamed = (store: Store, account: number, property: number, name: string) =>
  store
    .where(items, account, 'address_id', property)
    .find((item) => item.consumable && item.name.toLowerCase() === name.trim().toLowerCase());

export interface ItemModel {
  category_id: number;
  name: string;
  /** The model number, or the text entered instead. */
  model: string | null;
  characteristic_ids: number[];
}

/** The models that an account has added. Models of the catalogue are not stored. */
export const itemModels = kind<ItemModel>('item-model');

export interface OfItem {
  address_id: number;
  room_object_id: number;
}

export interface ItemChange extends OfItem {
  data: Partial<Record<keyof Item, readonly [before: unknown, after: unknown]>>;
  /** The first name of the person who made the change. */
  by: string;
  created_at: string;
}

export const itemChanges = kind<ItemChange>('item-change');

/** When one of the maintenances of an asset's category is next due. */
export interface Upkeep extends OfItem {
  maintenance_id: number;
  next_due_date: string;
  last_maintenance_at: string | null;
}

export const upkeep = kind<Upkeep>('upkeep');

/** A maintenance that was done or skipped. */
export interface PastUpkeep extends OfItem {
  maintenance_id: number;
  status: 'completed' | 'skipped';
  due_date: string;
  maintained_at: string;
}

export const pastUpkeep = kind<PastUpkeep>('past-upkeep');
