import { kind } from '../store.ts';

/** A photo with a caption, attached to a property or to something in it. */
export interface PhotoNote {
  type: string;
  object_id: number;
  photo_url: string;
  s3_photo_url_key: string | null;
  photo_note_caption: string | null;
  created_at: string;
  /** The property that it shows, or that holds what it shows. */
  address_id: number | null;
}

export const photoNotes = kind<PhotoNote>('photo-note');
