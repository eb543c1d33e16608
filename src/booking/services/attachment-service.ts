import { Injectable, inject } from '@angular/core';
import { Loading } from '~/core/loading/loading';
import { AwsService } from '~/core/media/aws-service';
import { FilePickerService } from '~/core/media/file-picker-service';
import type { PickedFile } from '~/core/media/picked-file';
import { generateUniqueId } from '~/core/window/generate-unique-id';

export interface Attachment {
  filename: string;
  /** In the object store. */
  fileKey: string;
  url: string;
}

/** The media types that may be attached, and what to say about any other. */
export interface AllowedFiles {
  types: readonly string[];
  refusal: string;
}

export const PHOTOS: AllowedFiles = {
  types: ['image/png', 'image/jpeg'],
  refusal: 'Unable to attach photo. Please upload a PNG or JPEG file.',
};

/**
 * Lets the person pick a file and uploads it. Rejects with `PickCancelled` when they pick none.
 *
 *     const { url } = await this.attachments.addAttachment('request-job-attachment', PHOTOS);
 */
@Injectable({ providedIn: 'root' })
export class AttachmentService {
  private readonly picker = inject(FilePickerService);
  private readonly aws = inject(AwsService);

  /** Without `allowed`, any file will do. */
  async addAttachment(folder: string, allowed?: AllowedFiles): Promise<Attachment> {
    const file = await this.picker.pickFile(allowed?.types.join());
    if (allowed && !allowed.types.includes(file.format)) throw new Error(allowed.refusal);
    return this.upload(file, folder);
  }

  @Loading()
  async upload(file: PickedFile, folder: string): Promise<Attachment> {
    const filename = safeFileName(file.filename);
    const fileKey = `${folder}/${generateUniqueId()}/${filename}`;
    const type = file.format || 'application/octet-stream';
    const { Location } = await this.aws.uploadFileToS3(file, fileKey, type);
    return { filename, fileKey, url: Location };
  }
}

/** The name becomes part of a public address. */
function safeFileName(name: string): string {
  const safe = name.replace(/\s/g, '').replace(/[^\w.-]/g, '_');
  return safe.replace(/^\.+/, '') || 'file';
}
