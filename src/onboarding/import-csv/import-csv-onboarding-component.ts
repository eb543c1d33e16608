import { Component, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { RowImport } from '~/core/csv/row-import';
import { pressAction } from '~/core/util/press-action';
import { AddressesService } from '~/properties/shared/addresses-service';
import { PropertyRows } from '~/properties/shared/property-rows';
import { RowImportComponent } from '~/ui-kit/layout/row-import/row-import-component';
import { afterProperties } from '../property/after-properties';
import { StepFrameComponent } from '../shared/steps/step-frame-component';

/** Adds the properties from a CSV file. Parameters: `PropertyStepParams`. */
@Component({
  selector: 'app-import-csv-onboarding',
  imports: [RowImportComponent, StepFrameComponent],
  template: `
    <app-step-frame step="importCSV" title="Import CSV" titleInPanel="Import Properties">
      <vesk-row-import addText="Add Properties" [rows]="rows" (finished)="leave()" />
    </app-step-frame>
  `,
})
export class ImportCsvOnboardingComponent {
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly goOn = afterProperties();

  protected readonly rows = new RowImport(inject(PropertyRows));

  protected readonly leave = pressAction(async () => {
    const [first] = await this.client.getAddresses();
    if (first) this.addresses.setCurrentAddress(first);
    await this.goOn();
  });
}
