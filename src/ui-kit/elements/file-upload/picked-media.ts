import type { PhotoExif } from '~/core/media/photo-exif';

export type MediaKind = 'photo' | 'video';

/** A photo or video that was picked, or that the page shows in the preview. */
export interface PickedMedia {
  uuid?: string;
  /** A picked photo has a data URL. A picked video has no address until it is uploaded. */
  url?: string | null;
  file?: File;
  mediaType?: MediaKind;
  /** Where and when a photo was taken, null if the file does not say. */
  exif?: PhotoExif | null;
  /** Shown under the item in the preview. */
  category?: string | null;
  uploadedBy?: string | null;
  uploadedAt?: string | null;
  location?: string | null;
}
