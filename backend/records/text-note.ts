import { kind } from '../store.ts';

/** A text that belongs to another record. */
export interface TextNote {
  type: string;
  object_id: number;
  body: string;
  created_at: string;
  /** The user who wrote it. */
  created_by_id?: number;
  /** The property of the record with the text, if any. */
  address_id?: number | undefined;
  /** The place among the items of a checklist's card, once they have been ordered. */
  order?: number;
}

export const textNotes = kind<TextNote>('text-note');
