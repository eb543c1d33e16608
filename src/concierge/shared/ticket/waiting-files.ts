import { computed, inject, type WritableSignal } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { type Attachment, AttachmentService } from '~/core/media/attachment-service';
import { PickCancelled } from '~/core/media/file-picker-service';
import { PageParams } from '~/core/navigation/page-params';
import { ATTACHMENT_FOLDER } from '../tickets';

/** Uploaded files of a request or reply. The page's parameter `files` keeps them. Create it where `inject()` works. */
export class WaitingFiles {
  private readonly attachments = inject(AttachmentService);
  private readonly params = inject(PageParams);

  readonly all = computed(() => this.params.get<readonly Attachment[]>('files') ?? []);

  /** `error` gets the reason if a file could not be attached. */
  constructor(private readonly error: WritableSignal<string>) {}

  keys(): string[] {
    return this.all().map(({ fileKey }) => fileKey);
  }

  async add(): Promise<void> {
    const file = await this.pick();
    if (file) this.params.setEntered({ files: [...this.all(), file] });
  }

  /** For forms that send only one file. Tells whether a file was picked. */
  async replace(): Promise<boolean> {
    const file = await this.pick();
    if (file) this.params.setEntered({ files: [file] });
    return !!file;
  }

  remove(...keys: string[]): void {
    this.params.set({ files: this.all().filter(({ fileKey }) => !keys.includes(fileKey)) });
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
