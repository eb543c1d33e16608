/*
 * Lets somebody download one of three lists as a CSV file, or replace it by an uploaded one. The
 * signal `type` picks the list, and the texts, the need for a format and the import options follow
 * from it. An import runs in fixed steps: check the format, pick a file, ask, upload the file,
 * then tell the back end its address. The last two steps wait until the question is confirmed. An
 * export needs neither a question nor a format.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormsModule, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { errorMessage, isRefusal } from '~/core/http/api-error';
import { AwsService } from '~/core/media/aws-service';
import { FilePickerService, PickCancelled } from '~/core/media/file-picker-service';
import type { PickedFile } from '~/core/media/picked-file';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import { saveFile } from '~/core/util/save-file';
import { UtilService } from '~/core/util/util-service';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { SelectItem } from '~/models/select-item';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { BulkDataService, type BulkImport, type BulkScope } from '../bulk-data-service';

/**
 * `satisfies` makes a scope without an entry a compile error, yet keeps the exact shape of each
 * entry. The order here is also the order of the choices in `scopes`.
 */
const SCOPES = {
  address_tasks: { name: 'Checklists', exportText: 'Export Checklists', importText: 'Import Checklists' },
  room_objects: { name: 'Inventory', exportText: 'Export Inventory', importText: 'Import Inventory' },
  guest_reservations: {
    name: 'Reservations',
    exportText: 'Export Reservations',
    importText: 'Import Reservations',
  },
} satisfies Record<BulkScope, object>;

const IMPORT_FAILED =
  'Import failed. We recommend that you export first, then make changes, then import. Contact Concierge for help.';
const ERROR_MS = 10_000;

/** Exports all checklists, items or reservations as a file, and replaces them by those of a file. */
@Component({
  selector: 'app-bulk-upload-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormsModule,
    LoadErrorComponent,
    PageComponent,
    RadioButtonComponent,
    SelectComponent,
    TextComponent,
  ],
  templateUrl: './bulk-upload-page.html',
})
export class BulkUploadPage {
  private readonly bulkData = inject(BulkDataService);
  private readonly reservations = inject(GuestReservationsService);
  private readonly filePicker = inject(FilePickerService);
  private readonly aws = inject(AwsService);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);

  protected readonly scopes = Object.entries(SCOPES).map(([value, { name }]) => ({ value, viewValue: name }));
  protected readonly type = signal<BulkScope>('address_tasks');
  protected readonly scope = computed(() => SCOPES[this.type()]);
  /**
   * Read for two lists: it becomes `update_all_addresses` for inventory and
   * `replace_reservation_from_all_sources` for reservations. The options for checklists ignore it.
   */
  protected readonly replaceAll = signal(false);
  protected readonly isNoCsv = signal(false);

  protected readonly sourceTypes = query(() => this.reservations.sourceTypes({ withActiveDetails: false }));
  /**
   * Undefined until the sources are read, which differs from an empty list. Sources with another
   * format than CSV are left out, as this page sends nothing else.
   */
  protected readonly formats = computed<SelectItem<number>[] | undefined>(() =>
    this.sourceTypes
      .data()
      ?.filter(({ format }) => format === 'csv')
      .map(({ id, name }) => ({ value: id, viewValue: name })),
  );
  protected readonly sourceTypeId = new FormControl<number | null>(null, Validators.required);
  /**
   * Reservations need a format only while `replaceAll` is off: the import then replaces those of
   * one source, and that source must be known.
   */
  protected readonly needsFormat = computed(() => this.type() === 'guest_reservations' && !this.replaceAll());
  protected readonly missedFormat = signal(false);

  protected readonly exportItem = pressAction(async () => {
    const { name } = this.scope();
    const { csv_data } = await this.bulkData.bulkExportItem({ scope: this.type() });
    // Joins the lines without a final line break: `['a,b', '1,2']` becomes two lines. The name is
    // not translated, so inventory is saved as `Inventory.csv` in any display language.
    await saveFile(`${name}.csv`, new Blob([csv_data.join('\n')], { type: 'text/csv;charset=utf-8' }));
  }, ERROR_MS);

  protected readonly importItem = async () => {
    this.isNoCsv.set(false);
    // Set anew at each press, so an earlier message goes away once a format is chosen or no longer
    // needed. The control's `invalid` is no signal, so a `computed` would not notice a choice.
    this.missedFormat.set(this.needsFormat() && this.sourceTypeId.invalid);
    if (this.missedFormat()) return;
    try {
      const file = await this.filePicker.pickData();
      // Also checks the name: some systems report every CSV file as a spreadsheet.
      if (file.format.includes('csv') || /\.csv$/i.test(file.filename)) this.askToImport(file);
      else this.isNoCsv.set(true);
    } catch (error) {
      // Closing the picker without a file is no error, so it stays silent.
      if (!(error instanceof PickCancelled)) this.util.showError(errorMessage(error), ERROR_MS);
    }
  };

  private askToImport(file: PickedFile): void {
    const type = translate(this.scope().name);
    const source = this.formats()?.find(({ value }) => value === this.sourceTypeId.value)?.viewValue ?? '';
    const loss = this.needsFormat()
      ? translate(
          'Importing this CSV will replace all imported {source} {type}. You cannot undo this change.',
          { source, type },
        )
      : translate('Importing this CSV will replace all {type}. You cannot undo this change.', { type });
    const end =
      this.type() === 'guest_reservations' &&
      translate('Jobs booked for reservations that are not in this file are cancelled.');
    void this.confirmService.confirm({
      title: 'Import CSV?',
      body: end ? `${loss} ${end}` : loss,
      backText: 'Go Back',
      confirmText: 'Confirm',
      isDestructive: true,
      confirmAction: () => this.confirmedImportItem(file),
    });
  }

  /** Never rejects: the same file would fail again, so the question closes in any case. */
  private async confirmedImportItem({ dataUrl }: PickedFile): Promise<void> {
    // Reads all choices before the first wait. If they changed during the upload, one list's scope
    // could otherwise go out with another list's options.
    const [scope, options, type] = [this.type(), this.options(), translate(this.scope().name)];
    try {
      // Gives the file a random name: whoever guesses its address can read the data of guests.
      const { Location: url } = await this.aws.uploadFileToS3(
        dataUrl,
        `${crypto.randomUUID()}.csv`,
        'text/csv',
      );
      // Rejects if the request fails, so the success message is not reached. A failed upload ends
      // before this call, and then no data is read anew.
      await this.bulkData.bulkImportItem({ scope, url, file_format: 'csv', options });
      this.util.showSuccess(translate('{type} imported successfuly!', { type }));
    } catch (error) {
      // A refusal with status 403 is shown with its own message. Any other failure, in the upload
      // or the import, gets the general advice.
      const isForbidden = isRefusal(error) && error.status === 403;
      this.util.showError(isForbidden ? errorMessage(error) : IMPORT_FAILED, ERROR_MS);
    }
  }

  /**
   * Has no default case: under strict null checks, a new scope without options here does not
   * compile.
   */
  private options(): BulkImport['options'] {
    switch (this.type()) {
      case 'address_tasks':
        return {};
      case 'room_objects':
        return { room_objects: { update_all_addresses: this.replaceAll() } };
      case 'guest_reservations':
        // `importItem` lets a missing format pass only if `replaceAll` is on, so the ID may be
        // empty in that case.
        return {
          guest_reservation_source_type_id: this.sourceTypeId.value ?? '',
          replace_reservation_from_all_sources: this.replaceAll(),
        };
    }
  }
}
