import { kind } from '../store.ts';

export interface ItemCategory {
  id: number;
  name: string;
  default_icon_url: string;
  room_categories: string[];
  consumable: boolean;
}

/** Something in a property: an asset that is maintained, or a consumable that is restocked. */
export interface Item {
  address_id: number;
  name: string;
  state: 'active';
  consumable: boolean;
  installation_date: string | null;
  description: string | null;
  photo_url: string | null;
  model: {
    id: number;
    name: string;
    model: string | null;
    kind: 'generic' | 'specific';
    category: ItemCategory;
  };
  min_quantity: number | null;
  current_quantity: number | null;
  max_quantity: number | null;
  opportunistic_quantity: number | null;
  where_to_order: string | null;
}

export const items = kind<Item>('item');

export const isLow = ({ current_quantity, min_quantity }: Item): boolean =>
  current_quantity !== null && min_quantity !== null && current_quantity < min_quantity;

/** What is to be done with an asset every so often. */
export interface Upkeep {
  address_id: number;
  room_object_id: number;
  maintenance: {
    id: number;
    name: string;
    photo_url: string | null;
    frequency: number;
    frequency_unit: string;
    steps: { title: string; description: string; medias: { url: string }[] }[];
  };
  next_due_date: string;
  last_maintenance_at: string | null;
}

export const upkeep = kind<Upkeep>('upkeep');
