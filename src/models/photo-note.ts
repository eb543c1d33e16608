/** A photo with a caption, of a property, a room, an item or a to-do. */
export interface PhotoNote {
  id: number;
  /** What the photo shows: "access", "closing", "parking", "room", "room_object" … */
  type: string;
  /** The id of the record that the photo belongs to. */
  object_id: number;
  photo_url: string;
  s3_photo_url_key: string | null;
  photo_note_caption: string | null;
  /** Older records have their caption here. */
  caption?: string | null;
  /** The photo's place among the items of a checklist's card. */
  order?: number | null;
  created_at: string;
}

/** The photos of a job's room and of its to-dos. */
export interface JobRoomPhotos {
  room: { photo_notes: PhotoNote[] };
  tasks: { id: number; photo_notes: PhotoNote[] }[];
}
