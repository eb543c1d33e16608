import type { PhotoExif } from './photo-exif';

/** A file that the person has chosen. Pass it to `AwsService` whole, so that a photo keeps its date and place. */
export interface PickedFile {
  dataUrl: string;
  /** The media type of `dataUrl`. */
  format: string;
  filename: string;
  /** The file itself, if it was not made smaller. Then the upload need not turn the text back into bytes. */
  unchanged?: Blob;
  /** The Base64 part of `dataUrl`. */
  base64String: string;
  /** The last change, in epoch ms. */
  modifiedAt: number;
  /** A photo's date and place, read before it was made smaller. */
  exif: PhotoExif | null;
}
