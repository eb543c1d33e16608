import { Injectable, inject } from '@angular/core';
import { AwsService } from '~/core/media/aws-service';
import { FilePickerService, PickCancelled } from '~/core/media/file-picker-service';
import type { PickedFile } from '~/core/media/picked-file';
import { generateUniqueId } from '~/core/window/generate-unique-id';

export interface Attachment {
  file: PickedFile;
  /** The address of the uploaded picture. */
  location: string;
}

/** Pictures that go with a message. */
@Injectable({ providedIn: 'root' })
export class Attachments {
  private readonly picker = inject(FilePickerService);
  private readonly aws = inject(AwsService);

  /** Picks a picture and uploads it. Null when none was chosen; a refused file or a failed upload rejects. */
  async addAttachment(): Promise<Attachment | null> {
    const file = await this.picker.pickFile().catch((error: unknown) => {
      if (error instanceof PickCancelled) return null;
      throw error;
    });
    if (!file) return null;
    if (!/jpeg|png/.test(file.format)) throw new Error('Only JPEG and PNG pictures can be attached.');
    const key = `message/${generateUniqueId()}/${storageName(file.filename)}`;
    const { Location } = await this.aws.uploadFileToS3(file, key, file.format);
    return { file, location: Location };
  }
}

/** The last part of a file's name in plain characters, so that it cannot lead out of its folder. */
export function storageName(filename: string): string {
  const name = filename.split(/[/\\]/).at(-1) ?? '';
  return name.replace(/[^\w.-]+/g, '_').replace(/^\.+/, '') || 'picture';
}
