import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { isPdfUrl } from '../shared/attachments/file-kinds';
import { filenameFromUrl } from '../shared/attachments/file-names';
import { MessageFiles } from '../shared/attachments/message-files';

export type DownloadAction = (address: string) => unknown;

/** The name of an attachment, which opens it, and the button that saves it. */
@Component({
  selector: 'app-file-card',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <button type="button" class="file" (click)="files.open(src())">
      <vesk-image class="no-margin" width="20" src="assets/svg/document-text-outline.svg" />
      @if (isPdf()) {
        <span class="badge" aria-hidden="true">PDF</span>
      }
      <span class="name">{{ name() }}</span>
    </button>
    @if (downloadAction(); as download) {
      <button
        type="button"
        class="download"
        [attr.aria-label]="'Download {name}' | translate: { name: name() }"
        (click)="download(src())"
      >
        <vesk-image class="no-margin" width="16" src="assets/svg/download-outline.svg" />
      </button>
    }
  `,
  styleUrl: './file-card-component.scss',
})
export class FileCardComponent {
  protected readonly files = inject(MessageFiles);

  readonly src = input.required<string>();
  readonly downloadAction = input<DownloadAction | null>();

  protected readonly name = computed(() => filenameFromUrl(this.src()));
  protected readonly isPdf = computed(() => isPdfUrl(this.src()));
}
