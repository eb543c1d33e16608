import { Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { csvFile } from '~/core/csv/csv-file';
import type { CsvRow } from '~/core/csv/read-csv';
import type { RowImport } from '~/core/csv/row-import';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { FilePickerService, PickCancelled } from '~/core/media/file-picker-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { saveFile } from '~/core/util/save-file';
import { UtilService } from '~/core/util/util-service';
import { AlertComponent } from '../../elements/alert/alert-component';
import { ButtonComponent } from '../../elements/button/button-component';
import { CardComponent } from '../../elements/card/card-component';
import { ErrorMessageComponent } from '../../elements/error-message/error-message-component';
import { ImageComponent } from '../../elements/image/image-component';
import { RowComponent } from '../../elements/row/row-component';
import { TextComponent } from '../../elements/text/text-component';

/** Shows all of a `RowImport` to the person: the template, the choice of a file, progress, problems and rows. */
@Component({
  selector: 'vesk-row-import',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    RowComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './row-import-component.html',
  styleUrl: './row-import-component.scss',
})
export class RowImportComponent<Item> {
  private readonly files = inject(FilePickerService);
  private readonly util = inject(UtilService);

  readonly rows = input.required<RowImport<Item>>();
  /** The text of the main button, such as "Add Properties". */
  readonly addText = input.required<string>();
  /** Emits once all rows were added, or the person has seen which were not. */
  readonly finished = output();

  protected readonly columns = computed(() =>
    this.rows()
      .kind.columns.map((text) => translate(text))
      .join(', '),
  );
  protected readonly isDone = computed(
    () => !this.rows().running() && !this.rows().ready().length && this.rows().addedCount() > 0,
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      if (this.rows().running() !== 'add') return;
      this.util.showWarning('The import has stopped. Choose the same file again to go on.');
    });
  }

  protected async choose(): Promise<void> {
    try {
      await this.rows().read(await this.files.pickData('.csv,text/csv'));
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.util.showError(errorMessage(error));
    }
  }

  protected async downloadExample(): Promise<void> {
    const { columns, example } = this.rows().kind;
    await saveFile('example.csv', await csvFile(columns, example));
  }

  protected nameOf({ cells }: CsvRow): string {
    return cells.find(Boolean) ?? '';
  }

  protected readonly finish = () => this.finished.emit();

  // The button does not wait for the import: otherwise no other button would work meanwhile.
  protected readonly add = () => void this.addAll();

  private async addAll(): Promise<void> {
    if (await this.rows().add()) this.finished.emit();
  }
}
