/*
 * Sorts the files of a message into kinds by their addresses, so that the template can choose a
 * view for each. The kinds are computed from the input and from the list of pictures that failed,
 * so reporting a failure is enough to move a file to another view.
 */
import { Component, computed, input, signal } from '@angular/core';
import { AttachedPictureComponent } from '../../attachments/attached-picture-component';
import { CsvPreviewComponent } from '../../attachments/csv-preview-component';
import { type DownloadAction, FileCardComponent } from '../../attachments/file-card-component';
import { ImagePreviewComponent } from '../../attachments/image-preview-component';
import { PdfPreviewComponent } from '../../attachments/pdf-preview-component';
import { canShowPicture, isCsvUrl, isPdfUrl } from './file-kinds';

/**
 * The files of a message: pictures, PDF views, CSV tables, and cards for all others.
 *
 *     <app-attachment-carousel [files]="message.content.files" [downloadAction]="messageFiles.downloadFile" />
 */
@Component({
  selector: 'app-attachment-carousel',
  imports: [
    AttachedPictureComponent,
    CsvPreviewComponent,
    FileCardComponent,
    ImagePreviewComponent,
    PdfPreviewComponent,
  ],
  templateUrl: './attachment-carousel-component.html',
  styleUrl: './attachment-carousel-component.scss',
})
export class AttachmentCarouselComponent {
  /** The addresses of the files. */
  readonly files = input.required<readonly string[]>();
  /** Without this action, no file offers to be saved. */
  readonly downloadAction = input<DownloadAction | null>();

  /**
   * Grows for as long as the component lives, even when `files` changes.
   */
  private readonly failedPictures = signal<readonly string[]>([]);

  protected readonly previewImageSrc = signal('');
  /**
   * A repeated address is shown once, at its first place: a, b, a gives a, b.
   */
  protected readonly items = computed(() =>
    [...new Set(this.files())].map((src) => ({ src, kind: this.kindOf(src) })),
  );

  protected showAsFile(src: string): void {
    this.failedPictures.update((failed) => [...failed, src]);
  }

  /**
   * Pictures come first, so an upload without an extension is tried as one and becomes 'file' once
   * it has failed. A .jpg that is not at a web address is 'file' from the start.
   */
  private kindOf(src: string): 'picture' | 'pdf' | 'csv' | 'file' {
    if (canShowPicture(src) && !this.failedPictures().includes(src)) return 'picture';
    if (isPdfUrl(src)) return 'pdf';
    return isCsvUrl(src) ? 'csv' : 'file';
  }
}
