import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { filenameFromUrl } from '../shared/attachments/file-names';
import { MessageFiles } from '../shared/attachments/message-files';
import { readCsvTable } from './csv-table';
import { type DownloadAction, FileCardComponent } from './file-card-component';

/** In bytes. A larger file would freeze the page. */
const TOO_LARGE = 1_000_000;

/** The first rows of a CSV file. If the file is large or cannot be read, only its name shows. */
@Component({
  selector: 'app-csv-preview',
  imports: [FileCardComponent, TranslatePipe],
  templateUrl: './csv-preview-component.html',
  styleUrl: './csv-preview-component.scss',
})
export class CsvPreviewComponent {
  private readonly files = inject(MessageFiles);

  readonly src = input.required<string>();
  readonly downloadAction = input<DownloadAction | null>();

  protected readonly name = computed(() => filenameFromUrl(this.src()));
  protected readonly table = query(() => {
    const src = this.src();
    return src ? { key: ['outside', 'csv', src], fetch: () => this.read(src) } : null;
  });

  private async read(src: string) {
    const file = await this.files.read(src).catch(() => null);
    return file && file.size < TOO_LARGE ? readCsvTable(await file.text()) : null;
  }
}
