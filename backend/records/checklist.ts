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

/** What pros are to do on a job, room by room. */
export interface Checklist {
  title: string;
  description: string | null;
  before_after_photos_state: (typeof inspectionStates)[number];
  block_complete_on_missing_fields: boolean;
  /** For which jobs it is taken by itself. No two lists of an account hold the same. */
  default_keys: string[];
  /** The one of them that it got by itself. Until somebody chooses it, it stands for cleanings only. */
  unchosen_key?: string;
  /** In their order: each is a `Section`, or a room of a property. */
  card_ids: number[];
  /** The property that it was made for. Without one it is for all. */
  address_id?: number;
  /** Made of the rooms of its property, which may be gone since. */
  is_of_home?: true;
}

export const checklists = kind<Checklist>('checklist');

/** A card that stands for no room. */
export interface Section {
  name: string;
}

export const sections = kind<Section>('checklist-section');

/** A type's place here is its id, so new ones go to the end. */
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

/** A question that the pro answers with a to-do. */
export interface ToDoField {
  /** Its type. */
  name: (typeof fieldTypes)[number];
  /** Its label. */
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

/** What the pro counts: the item of this name at the property of the job. */
export interface Counted {
  name: string;
  category_id: number | null;
  /** That item at the property where the to-do was written, if it has one. */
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
  /** Put there by the settings of an item, with which it goes again. */
  is_for_restocking?: true;
  /** Its place among the to-dos, notes and photos of its card, once they have been ordered. */
  order?: number;
}

export const toDos = kind<ToDo>('to-do');
