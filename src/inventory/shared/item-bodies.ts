import type { CustomValues } from '~/models/custom-values';
import type { InventoryStrategy } from '~/models/room-object';

/** A string if it comes from a form's text field. */
type Quantity = number | string | null;

/** The fields of an item, for creating and for changing it. */
export interface ItemFields {
  model_id?: number | null;
  characteristic_ids?: number[];
  /** "01/01/" and the year. */
  installation_date?: string | null;
  photo_url?: string | null;
  min_quantity?: Quantity;
  current_quantity?: Quantity;
  max_quantity?: Quantity;
  opportunistic_quantity?: Quantity;
  /** In dollars, like the next field. */
  min_restocking_price?: number | null;
  max_restocking_price?: number | null;
  where_to_order?: string | null;
  delivery_timing_preference?: string | null;
  restocking_notes?: string | null;
  inventory_settings?: { strategies: InventoryStrategy[] };
}

/** Every property gets every item. */
export interface NewItems {
  address_ids: readonly number[];
  room_objects: (ItemFields & { category_id: number; add_to_cleaning_checklist?: boolean | null })[];
}

export interface NewItem extends ItemFields {
  address_id: number | readonly number[];
  category_id: number;
}

/** Null clears a field; a missing field stays as it is. */
export interface ItemUpdate extends ItemFields {
  name?: string;
  warehouse_room_object_id?: number | null;
  custom_fields?: CustomValues;
}

export interface MaintenanceStatus {
  maintenance_id: number;
  room_object_id: number;
  status: 'completed' | 'skipped';
  /** A moment, or "yyyy-MM-dd". */
  maintained_at: string;
}
