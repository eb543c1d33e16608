import { Injectable, inject } from '@angular/core';
import { AwsClient } from 'aws4fetch';
import { environment } from '../environment/environment';
import { LoggerService } from '../events/logger-service';
import { decodeBase64, parseDataUrl } from './data-url';
import { LocationProvider } from './location-provider';
import { type PhotoExif, exifDate, exifPosition, readExif } from './photo-exif';
import type { PickedFile } from './picked-file';
import { sendFile } from './send-file';
import { uploadCredentials } from './upload-credentials';

export interface UploadResult {
  Bucket: string;
  Key: string;
  /** The file's public address, which is sent to the back end. */
  Location: string;
}

/** The facts that the store keeps with a file. */
export interface MediaMetadata {
  latitude: string | null;
  longitude: string | null;
  date: string | null;
  timezone: string | null;
  address: string | null;
}

/** A picked file, a data URL, plain text or bytes. */
export type UploadData = PickedFile | string | Blob | BufferSource;

/** What is known of the picked file, if the data do not say when it was taken. */
export interface FileOrigin {
  lastModified?: number;
  modifiedAt?: number;
  exif?: PhotoExif | null;
}

const RETRY_DELAY_MS = 30_000;
const MAX_RETRIES = 3;
const METADATA_PREFIX = 'x-amz-meta-';

/**
 * Uploads files to the object store, photos and videos with their date and place:
 *
 *     const photo = await this.camera.getImg();
 *     const { Location } = await this.aws.uploadImageToS3(photo, `addresses/${id}/${Date.now()}`);
 */
@Injectable({ providedIn: 'root' })
export class AwsService {
  private readonly locationProvider = inject(LocationProvider);
  private readonly logger = inject(LoggerService);

  uploadImageToS3(data: UploadData, keyPath: string, file?: FileOrigin, exif?: PhotoExif | null) {
    return this.uploadFileToS3(data, keyPath, 'image/jpeg', file, exif);
  }

  uploadVideoToS3(data: UploadData, keyPath: string, file?: FileOrigin, exif?: PhotoExif | null) {
    return this.uploadFileToS3(data, keyPath, 'video/mp4', file, exif);
  }

  async uploadFileToS3(
    data: UploadData,
    keyPath: string,
    contentType: string,
    file: FileOrigin | undefined = isPickedFile(data) || data instanceof File ? data : undefined,
    exif?: PhotoExif | null,
  ): Promise<UploadResult> {
    const body = new Blob([toBytes(data)], { type: contentType });
    // If date and place cannot be read, the file is uploaded without them.
    const metadata = await this.getFileMetadata(body, file, file?.exif ?? exif).catch(() => ({}));
    const headers = Object.entries(metadata).map(([name, value]) => [METADATA_PREFIX + name, value]);

    const object = locate(keyPath);
    const client = new AwsClient({
      ...(await uploadCredentials()),
      service: 's3',
      region: environment.aws_s3_region_bucket,
    });
    const request = await client.sign(object.Location, {
      method: 'PUT',
      headers: { 'Content-Type': contentType, ...Object.fromEntries(headers) },
      body,
    });
    let response = await sendFile(request, body);
    for (let again = 2; again && response.status >= 500; again--) response = await sendFile(request, body);
    if (!response.ok) throw new Error(await refusalOf(response));
    return object;
  }

  /** A job's media must not get lost: if the upload fails, resolves with nothing and tries again in the background. */
  async saveJobMediaToAws(
    data: UploadData,
    mediaType: 'photo' | 'video',
    keyPath: string,
    file?: FileOrigin,
    exif?: PhotoExif | null,
  ): Promise<UploadResult | undefined> {
    const upload = () =>
      mediaType === 'video'
        ? this.uploadVideoToS3(data, keyPath, file, exif)
        : this.uploadImageToS3(data, keyPath, file, exif);
    try {
      return await upload();
    } catch {
      void this.retry(upload);
      return undefined;
    }
  }

  /** Reads when and where a stored file was taken. */
  async getObjectMetadata(address: string): Promise<MediaMetadata> {
    let headers = new Headers();
    if (address && !address.startsWith('data:')) {
      const { image_network_url: network, image_bucket_url: bucket } = environment;
      const isDelivered = network !== '' && address.startsWith(network);
      const response = await fetch(isDelivered ? bucket + address.slice(network.length) : address);
      headers = response.headers;
      await response.body?.cancel();
    }
    const read = (name: string) => headers.get(METADATA_PREFIX + name);
    return {
      latitude: read('latitude'),
      longitude: read('longitude'),
      date: read('date'),
      timezone: read('timezone'),
      address: read('address'),
    };
  }

  private async retry(upload: () => Promise<unknown>): Promise<void> {
    for (let retries = 1; ; retries++) {
      await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
      try {
        await upload();
        return;
      } catch (error) {
        if (retries < MAX_RETRIES) continue;
        this.logger.error(error, 'Error trying to upload photo.');
        return;
      }
    }
  }

  /** Date and place of the photo, or else the date of the file and the place of the device. */
  private async getFileMetadata(
    body: Blob,
    file: FileOrigin | undefined,
    knownExif: PhotoExif | null | undefined,
  ): Promise<Record<string, string>> {
    const timezone = Intl.DateTimeFormat().resolvedOptions().timeZone;
    const fileDate = new Date(file?.modifiedAt ?? file?.lastModified ?? Date.now()).toISOString();
    // Tables and contracts have no place, so the device's place is not asked for.
    if (!/^(image|video)\//.test(body.type)) return { date: fileDate, timezone };

    const exif = knownExif ?? (await readExif(body));
    const date = exif && exifDate(exif);
    const position = exif && exifPosition(exif);
    if (date || position) {
      const changed = file?.modifiedAt ? fileDate : null;
      return withValues({ date: date ?? changed, timezone, ...position });
    }
    const { latitude, longitude } = await this.locationProvider.get();
    return withValues({ date: fileDate, timezone, latitude, longitude });
  }
}

function withValues(record: Record<string, string | number | null>): Record<string, string> {
  const entries = Object.entries(record).filter(([, value]) => value !== null);
  return Object.fromEntries(entries.map(([name, value]) => [name, String(value)]));
}

function isPickedFile(data: UploadData): data is PickedFile {
  return typeof data === 'object' && 'dataUrl' in data;
}

function toBytes(data: UploadData): BlobPart {
  if (isPickedFile(data)) return data.unchanged ?? toBytes(data.dataUrl);
  const dataUrl = typeof data === 'string' ? parseDataUrl(data) : null;
  return dataUrl ? decodeBase64(dataUrl.base64) : (data as BlobPart);
}

/** Where a file is stored: the bucket's folder, then the caller's path. Without a bucket address: on the back end. */
function locate(keyPath: string): UploadResult {
  const [bucket = '', folder] = environment.aws_s3_bucket.split('/');
  const isKeptByBackEnd = environment.aws_s3_bucket_url.startsWith(environment.api_url);
  const store = isKeptByBackEnd
    ? `${environment.api_url}storage/`
    : `https://${bucket}.s3.${environment.aws_s3_region_bucket}.amazonaws.com/`;
  const segments = [...(folder ? [folder] : []), ...keyPath.split('/').map(decode)];
  return {
    Bucket: bucket,
    Key: segments.join('/'),
    Location: store + segments.map(encodeURIComponent).join('/'),
  };
}

/** Decodes a file name if it is percent-encoded. A plain name with a "%" stays as it is. */
function decode(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

async function refusalOf(response: Response): Promise<string> {
  const body = (await response.json().catch(() => null)) as { error?: { message?: string } } | null;
  return body?.error?.message ?? 'The file could not be uploaded. Please try again.';
}
