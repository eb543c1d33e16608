import { Injectable, inject } from '@angular/core';
import { AwsService } from '~/core/media/aws-service';
import { parseDataUrl } from '~/core/media/data-url';
import { FilePickerService } from '~/core/media/file-picker-service';
import { saveFile } from '~/core/util/save-file';
import { UtilService } from '~/core/util/util-service';
import { generateUniqueId } from '~/core/window/generate-unique-id';
import { FILE_FOLDER, webUrl } from './file-kinds';
import { downloadName, normalizeFilename, pictureName } from './file-names';

/** A file that has been uploaded for a message. */
export interface MessageAttachment {
  url: string;
  /** The file's name as the person knows it. */
  filename: string;
  isImage: boolean;
}

/** Uploads, reads, saves and opens the files of messages. */
@Injectable({ providedIn: 'root' })
export class MessageFiles {
  private readonly aws = inject(AwsService);
  private readonly picker = inject(FilePickerService);
  private readonly util = inject(UtilService);

  /** Lets the person choose a file, and uploads it. Rejects with `PickCancelled` when they chose none. */
  async addAttachment(): Promise<MessageAttachment> {
    const file = await this.picker.pickFile();
    const type = file.format || parseDataUrl(file.dataUrl)?.type || 'application/octet-stream';
    const key = `${FILE_FOLDER}${generateUniqueId()}/${normalizeFilename(file.filename)}`;
    const loading = this.util.showLoading();
    try {
      const { Location } = await this.aws.uploadFileToS3(file, key, type);
      return { url: Location, filename: file.filename || 'File', isImage: type.startsWith('image') };
    } finally {
      loading.dismiss();
    }
  }

  /** Reads a file without saying who asks. */
  async read(address: string, signal?: AbortSignal): Promise<Blob> {
    const url = webUrl(address);
    const response = url && (await fetch(url, { credentials: 'omit', signal }));
    if (!response?.ok) throw new Error('This file could not be read.');
    return response.blob();
  }

  /** Saves a file, or opens it if it cannot be read. Serves a carousel as its `downloadAction`. */
  readonly downloadFile = (address: string): Promise<void> => this.save(address, downloadName);

  downloadPicture(address: string): Promise<void> {
    return this.save(address, pictureName);
  }

  async open(address: string): Promise<void> {
    if (webUrl(address)) await this.util.openUrl(address);
    else this.util.showError('This link cannot be opened.');
  }

  private async save(address: string, nameOf: (address: string, type: string) => string): Promise<void> {
    try {
      const content = await this.read(address);
      await saveFile(nameOf(address, content.type), content);
    } catch {
      await this.open(address);
    }
  }
}
