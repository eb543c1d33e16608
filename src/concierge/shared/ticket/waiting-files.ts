import { computed, inject, type WritableSignal } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { type Attachment, AttachmentService } from '~/core/media/attachment-service';
import { PickCancelled } from '~/core/media/file-picker-service';
import { PageParams } from '~/core/navigation/page-params';
import { ATTACHMENT_FOLDER } from '../tickets';

/** The uploaded files that go with a request or a reply, in the page's parameter `files`. Create it where `inject()` works. */
export class WaitingFiles {
  private readonly attachments = inject(AttachmentService);
  private readonly params = inject(PageParams);

  readonly all = computed(() => this.params.get<readonly Attachment[]>('files') ?? []);

  /** `error` is told why a file could not be attached. */
  constructor(private readonly error: WritableSignal<string>) {}

  keys(): string[] {
    return this.all().map(({ fileKey }) => fileKey);
  }

  async add(): Promise<void> {
    const file = await this.pick();
    if (file) this.params.setEntered({ files: [...this.all(), file] });
  }

  /** Where only one file can wait. Tells whether one was picked. */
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
