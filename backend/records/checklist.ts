import { kind } from '../store.ts';

/** A question that the pro answers with a to-do. */
export interface ToDoField {
  /** Its kind. */
  name: 'Text Area' | 'Select' | 'Checkbox(es)' | 'Count' | 'Take Inventory' | 'Take Photo' | 'Take Photos';
  /** Its label. */
  notes: string | null;
  required?: boolean;
  allowed_values?: string[];
}

export interface ToDo {
  title: string;
  note?: string;
  is_important?: boolean;
  options?: ToDoField[];
}

/** What pros are to do on a job, room by room. */
export interface Checklist {
  title: string;
  description: string | null;
  before_after_photos_state:
    | 'photo'
    | 'video'
    | 'before_photo_only'
    | 'after_photo_only'
    | 'before_video_only'
    | 'after_video_only'
    | 'inactive';
  block_complete_on_missing_fields: boolean;
  default_list_settings: { key: string }[];
  address_ids: number[];
  cards: { name: string; category: string; tasks: ToDo[] }[];
}

export const checklists = kind<Checklist>('checklist');
