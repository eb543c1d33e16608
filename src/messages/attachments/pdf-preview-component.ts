import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';
import { filenameFromUrl } from '../shared/attachments/file-names';
import { MessageFiles } from '../shared/attachments/message-files';

/** Shows a PDF file in the browser's own viewer. Takes no room until the file has come, or if there is no viewer. */
@Component({
  selector: 'app-pdf-preview',
  template: `
    @if (copy(); as copy) {
      <iframe [src]="copy" [title]="name()"></iframe>
    }
  `,
  styles: `
    iframe {
      display: block;
      width: 100%;
      height: 240px;
      border: 0;
    }
  `,
})
export class PdfPreviewComponent {
  private readonly files = inject(MessageFiles);
  private readonly sanitizer = inject(DomSanitizer);

  readonly src = input.required<string>();

  protected readonly copy = signal<SafeResourceUrl | null>(null);
  protected readonly name = computed(() => filenameFromUrl(this.src()));

  constructor() {
    // Without a viewer, the browser would download the file unasked.
    if (navigator.pdfViewerEnabled === false) return;
    effect((onCleanup) => {
      const end = new AbortController();
      onCleanup(() => end.abort());
      this.load(this.src(), end.signal).catch(() => this.copy.set(null));
    });
  }

  private async load(src: string, end: AbortSignal): Promise<void> {
    const file = await this.files.read(src, end);
    if (end.aborted) return;
    // Sets the type itself: as a web page, the copy could run scripts with the application's own origin.
    const address = URL.createObjectURL(new Blob([file], { type: 'application/pdf' }));
    end.addEventListener('abort', () => URL.revokeObjectURL(address));
    this.copy.set(this.sanitizer.bypassSecurityTrustResourceUrl(address));
  }
}
