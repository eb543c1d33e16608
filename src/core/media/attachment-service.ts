import { Injectable, inject } from '@angular/core';
import { Loading } from '../loading/loading';
import { generateUniqueId } from '../window/generate-unique-id';
import { AwsService } from './aws-service';
import { FilePickerService, PickCancelled } from './file-picker-service';
import type { PickedFile } from './picked-file';

export interface Attachment {
  filename: string;
  /** The key in the object store. */
  fileKey: string;
  url: string;
}

/** The media types that may be attached, and the message for any other type. */
export interface AllowedFiles {
  types: readonly string[];
  refusal: string;
}

export const PHOTOS: AllowedFiles = {
  types: ['image/png', 'image/jpeg'],
  refusal: 'Unable to attach photo. Please upload a PNG or JPEG file.',
};

/**
 * Lets the person pick a file and uploads it. Rejects with `PickCancelled` if they pick none.
 *
 *     const { url } = await this.attachments.addAttachment('request-job-attachment', PHOTOS);
 */
@Injectable({ providedIn: 'root' })
export class AttachmentService {
  private readonly picker = inject(FilePickerService);
  private readonly aws = inject(AwsService);

  /** Picks and uploads a file; without `allowed`, any file. */
  async addAttachment(folder: string, allowed?: AllowedFiles): Promise<Attachment> {
    return this.upload(await this.pick(allowed), folder);
  }

  /** Picks a file that the caller uploads later. */
  async pick(allowed?: AllowedFiles): Promise<PickedFile> {
    const file = await this.picker.pickFile(allowed?.types.join()).catch((error: unknown) => {
      // Says which types are allowed, too, if a browser can't read a phone's HEIC picture.
      throw allowed && !(error instanceof PickCancelled)
        ? new Error(allowed.refusal, { cause: error })
        : error;
    });
    if (allowed && !allowed.types.includes(file.format)) throw new Error(allowed.refusal);
    return file;
  }

  @Loading()
  upload(file: PickedFile, folder: string): Promise<Attachment> {
    return this.store(file, folder);
  }

  /** Like `upload`, for callers that show the waiting themselves. */
  async store(file: PickedFile, folder: string): Promise<Attachment> {
    const fileKey = `${folder}/${generateUniqueId()}/${storageName(file.filename)}`;
    const type = file.format || 'application/octet-stream';
    const { Location } = await this.aws.uploadFileToS3(file, fileKey, type);
    return { filename: file.filename.replace(/\s/g, ''), fileKey, url: Location };
  }
}

/** Makes a file name safe as the end of an address: it must not lead out of its folder. */
export function storageName(filename: string): string {
  const name = filename.split(/[/\\]/).at(-1) ?? '';
  const safe = name.replace(/\s/g, '').replace(/[^\w.-]+/g, '_');
  return safe.replace(/^\.+/, '') || 'file';
}
