import type { ToDoOption } from './job-to-do-room';
import type { PhotoNote } from './photo-note';

/** A type of custom field: "Select", "Checkbox(es)", "Text Area", "Take Inventory", "Take Photo" … */
export interface TaskCategoryOption {
  id: number;
  name: string;
}

/** A custom field as it is sent. */
export interface ToDoOptionBody {
  /** The id of the field's type; null if the catalogue has no such type. */
  id: number | null;
  notes: string;
  required: boolean;
  /** The choices, joined by ", ". */
  allowed_values?: string;
}

/** The item of a property that a to-do counts. */
export interface CountedItem {
  /** Null while the property has no item of this name. */
  id: number | null;
  name: string;
  genome_category_id: number | null;
  min_quantity?: number | null;
  model?: { category?: { default_icon_url?: string | null } | null } | null;
}

/** An item of a checklist that the pro does and marks. */
export interface ToDo {
  id: number;
  title: string;
  note?: string | null;
  is_important?: boolean;
  /** In minutes. */
  estimated_time?: number | null;
  /** "cleaning", or for remote inspection "take_before_photo", "take_after_video" … */
  task_type?: string | null;
  /** The to-do's place among all items of its card. */
  order?: number | null;
  options?: ToDoOption[] | null;
  photo_notes?: PhotoNote[] | null;
  room_object?: CountedItem | null;
  /** The card or cards that the to-do is on. */
  address_room_id?: number | null;
  address_room_ids?: number[] | null;
}

/** A to-do as it is sent. */
export interface ToDoBody {
  title: string;
  note: string;
  estimated_time: number;
  is_important: boolean;
  /** All custom fields of the to-do: they replace the stored ones. */
  task_category_options: ToDoOptionBody[];
  /** "cleaning" if missing. */
  task_type?: string;
  /** The item to count, by its name or by its id. Null removes the item from the to-do. */
  room_object?: Pick<CountedItem, 'name' | 'genome_category_id'> | null;
  room_object_id?: number | null;
}

/** A text between the to-dos of a card, or on an item of a property. */
export interface TextNote {
  id: number;
  /** "address_task_group" on a card, "room_object" on an item. */
  type: string;
  /** The id of the card or item. */
  object_id: number;
  body: string;
  created_at: string;
  order?: number | null;
}

/** A card of a checklist. It is a room of a property, or belongs to the checklist alone. */
export interface ToDoCard {
  id: number;
  name: string;
  /** "bedroom", "kitchen" …; "group" for a card that is not a room. */
  category: string | null;
  floor?: number | null;
  type: 'room' | 'group';
  tasks: ToDo[];
  notes: TextNote[];
  photos: PhotoNote[];
  /** Added by `buildRoomIcons`. */
  icon?: string | null;
}
