import { kind } from '../store.ts';

/** A photo with a caption that belongs to a property, or to something there. */
export interface PhotoNote {
  type: string;
  object_id: number;
  photo_url: string;
  s3_photo_url_key: string | null;
  photo_note_caption: string | null;
  created_at: string;
  /** The user who added it. */
  created_by_id?: number;
  /** The photo's property. Missing if the photo is on a checklist for all properties. */
  address_id?: number | null | undefined;
  /** The place among the items of a checklist's card, once they have been ordered. */
  order?: number;
}

export const photoNotes = kind<PhotoNote>('photo-note');
