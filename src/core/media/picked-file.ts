import type { PhotoExif } from './photo-exif';

/** A file as the person has chosen it. Handed to `AwsService` whole, a photo keeps its date and place. */
export interface PickedFile {
  dataUrl: string;
  /** The media type of `dataUrl`. */
  format: string;
  filename: string;
  /** The file itself, where it was not made smaller: its upload need not turn the text back into bytes. */
  unchanged?: Blob;
  /** `dataUrl` without what stands before the Base64 text. */
  base64String: string;
  /** Epoch ms of the last change. */
  modifiedAt: number;
  /** What the photo told about itself before it was made smaller; null for other files. */
  exif: PhotoExif | null;
}
