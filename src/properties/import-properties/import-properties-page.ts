import { Component, inject } from '@angular/core';
import { RowImport } from '~/core/csv/row-import';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { RowImportComponent } from '~/ui-kit/layout/row-import/row-import-component';
import { PropertyRows } from '../shared/property-rows';

/** Adds the properties of a CSV file. */
@Component({
  selector: 'app-import-properties-page',
  imports: [PageComponent, RowImportComponent],
  template: `
    <app-page title="Import Properties" canGoBack>
      <vesk-row-import addText="Add Properties" [rows]="rows" (finished)="showList()" />
    </app-page>
  `,
})
export class ImportPropertiesPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);

  protected readonly rows = new RowImport(inject(PropertyRows));

  protected showList(): void {
    // If the list is already open below the panel, closing the panel shows it.
    this.panel.closeRightSidePanel();
    void this.navCtrl.navigateForward('properties');
  }
}
