import type { PhotoExif } from '~/core/media/photo-exif';

export type MediaKind = 'photo' | 'video';

/** A photo or video that was picked, or one of the page's own in the preview. */
export interface PickedMedia {
  uuid?: string;
  /** A photo as a data URL; a video has none until it is uploaded. */
  url?: string | null;
  file?: File;
  mediaType?: MediaKind;
  /** Place and time of a photo, null when it tells none. */
  exif?: PhotoExif | null;
  /** Shown under the item in the preview. */
  category?: string | null;
  uploadedBy?: string | null;
  uploadedAt?: string | null;
  location?: string | null;
}
