import { kind } from '../store.ts';

/** A photo with a caption, attached to a property or to something in it. */
export interface PhotoNote {
  type: string;
  object_id: number;
  photo_url: string;
  s3_photo_url_key: string | null;
  photo_note_caption: string | null;
  created_at: string;
  /** The property, for its access, closing and parking photos. */
  address_id?: number;
}

export const photoNotes = kind<PhotoNote>('photo-note');
