import type { Address } from './address';
import type { CustomValues } from './custom-values';
import type { ObjectModel } from './genome-category';

/** A way in which the count of a consumable is kept up to date. Without a strategy, people count by hand. */
export type InventoryStrategy =
  | { type: 'auto'; amount_per_reservation: number | string | null }
  | {
      type: 'task';
      inventory_type: 'count_remaining';
      /** The cards of checklists where the count is taken. */
      address_task_lists: { address_task_list_id: number; address_task_group_ids: number[] }[];
    };

export interface RoomObjectChange {
  /** The changed fields, each with its old and its new value. */
  data: { current_quantity?: readonly [unknown, unknown] };
  recorded_by: { first_name: string } | null;
  /** The date and time at the property. */
  local_change_date_and_time: { date: string };
}

/** When somebody has added a note to an item, and who. */
export interface Authored {
  id: number;
  created_at: string;
  created_by_type?: string;
  created_by_id?: number;
  user?: { first_name?: string | null; last_name?: string | null } | null;
}

/** What is needed to tell whether an item runs low. An asset has null for each quantity. */
export interface ItemStock {
  id: number;
  address_id: number;
  name: string;
  consumable: boolean;
  min_quantity: number | null;
  current_quantity: number | null;
  max_quantity: number | null;
}

/** Something in a property: an asset, which is maintained, or a consumable, which is restocked. */
export interface RoomObject extends ItemStock {
  state: string;
  model: ObjectModel;
  /** "yyyy-MM-dd", of which only the year counts. */
  installation_date: string | null;
  description: string | null;
  photo_url: string | null;
  /** At this count, the item is only ordered together with others. */
  opportunistic_quantity: number | null;
  low_quantity_alert: boolean;
  item_cost: number | null;
  /** Dollars, not cents. */
  min_restocking_price: number | null;
  max_restocking_price: number | null;
  /** "integration:" and the id of a source, "other", or a store in free text. */
  where_to_order: string | null;
  delivery_timing_preference: string | null;
  restocking_notes: string | null;
  inventory_settings?: { strategies?: InventoryStrategy[] } | null;
  /** The item from which this one is refilled. */
  warehouse_room_object_id: number | null;
  custom_fields?: CustomValues | null;
  /** Like the next fields, only sent if asked for. */
  address?: Address;
  change_history?: RoomObjectChange[];
  address_task_lists?: { id: number; title: string; address_task_groups: { id: number; name: string }[] }[];
  /** The maintenance tasks of the property. No screen reads them here. */
  address_tasks?: readonly { id: number; title: string | null }[];
  text_notes?: (Authored & { body: string })[];
  photo_notes?: (Authored & { photo_url: string })[];
}

/** A quantity that nobody has entered yet counts as 0. */
export function isRunningLow({ consumable, current_quantity, min_quantity }: ItemStock): boolean {
  return consumable && (current_quantity ?? 0) < (min_quantity ?? 0);
}
