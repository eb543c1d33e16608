import { kind } from '../store.ts';

/** A text that is attached to something. */
export interface TextNote {
  type: string;
  object_id: number;
  body: string;
  created_at: string;
  /** The user who wrote it. */
  created_by_id?: number;
  /** The property of what it is attached to, if that belongs to one. */
  address_id?: number | undefined;
  /** Its place among the items of a checklist's card, once they have been ordered. */
  order?: number;
}

export const textNotes = kind<TextNote>('text-note');
