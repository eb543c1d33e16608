import { inject, signal, type WritableSignal } from '@angular/core';
import { type Attachment, AttachmentService } from '~/booking/services/attachment-service';
import { errorMessage } from '~/core/http/api-error';
import { PickCancelled } from '~/core/media/file-picker-service';
import { ATTACHMENT_FOLDER } from '../../tickets';

/** The uploaded files that go with a request or a reply. Create it where `inject()` works. */
export class WaitingFiles {
  private readonly attachments = inject(AttachmentService);
  private readonly files = signal<readonly Attachment[]>([]);

  readonly all = this.files.asReadonly();

  /** `error` is told why a file could not be attached. */
  constructor(private readonly error: WritableSignal<string>) {}

  keys(): string[] {
    return this.files().map(({ fileKey }) => fileKey);
  }

  async add(): Promise<void> {
    const file = await this.pick();
    if (file) this.files.update((files) => [...files, file]);
  }

  /** Where only one file can wait. Tells whether one was picked. */
  async replace(): Promise<boolean> {
    const file = await this.pick();
    if (file) this.files.set([file]);
    return !!file;
  }

  remove(...keys: string[]): void {
    this.files.update((files) => files.filter(({ fileKey }) => !keys.includes(fileKey)));
  }

  private async pick(): Promise<Attachment | null> {
    this.error.set('');
    try {
      return await this.attachments.addAttachment(ATTACHMENT_FOLDER);
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.error.set(errorMessage(error));
      return null;
    }
  }
}
