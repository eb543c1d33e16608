import { kind } from '../store.ts';

export const inspectionStates = [
  'photo',
  'video',
  'before_photo_only',
  'after_photo_only',
  'before_video_only',
  'after_video_only',
  'inactive',
] as const;

/** What pros do on a job, room by room. */
export interface Checklist {
  title: string;
  description: string | null;
  before_after_photos_state: (typeof inspectionStates)[number];
  block_complete_on_missing_fields: boolean;
  /** The keys that make this list a default. No two lists of an account share a key. */
  default_keys: string[];
  /**
   * Set if the back end made the list a default: the key that it added. Until somebody chooses the list for this key,
   * it is only the default for cleanings.
   */
  unchosen_key?: string;
  /** The cards in order. Each is a `Section` or a room of a property. */
  card_ids: number[];
  /** Without a property, the list is for all properties. */
  address_id?: number;
  /** Whether the list was made from the property's rooms. They may be deleted by now. */
  is_of_home?: true;
}

export const checklists = kind<Checklist>('checklist');

/** A card that is not a room. */
export interface Section {
  name: string;
}

export const sections = kind<Section>('checklist-section');

/** A type's id is its place here, so add new types at the end. */
export const fieldTypes = [
  'Vacuum',
  'Mop',
  'Text Area',
  'Select',
  'Checkbox(es)',
  'Count',
  'Take Photo',
  'Take Photos',
  'Take Inventory',
] as const;

/** A question that the pro answers when they do the to-do. */
export interface ToDoField {
  /** The field's type. */
  name: (typeof fieldTypes)[number];
  /** The field's label. */
  notes: string | null;
  required?: boolean;
  allowed_values?: string[];
}

export const taskTypes = [
  'cleaning',
  'take_before_photo',
  'take_after_photo',
  'take_before_video',
  'take_after_video',
] as const;

/** The item that the pro counts, found by its name at the property of the job. */
export interface Counted {
  name: string;
  category_id: number | null;
  /** This item at the property where the to-do was written, if it exists there. */
  item_id: number | null;
}

export interface ToDo {
  card_id: number;
  title: string;
  note: string | null;
  is_important: boolean;
  estimated_time: number;
  task_type: (typeof taskTypes)[number];
  options: ToDoField[];
  counts: Counted | null;
  /** Whether an item's settings added the to-do. They also remove it. */
  is_for_restocking?: true;
  /** The place among the card's to-dos, notes and photos, once they have been ordered. */
  order?: number;
}

export const toDos = kind<ToDo>('to-do');
