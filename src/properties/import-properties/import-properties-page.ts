import { Component, inject } from '@angular/core';
import { RowImport } from '~/core/csv/row-import';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { RowImportComponent } from '~/ui-kit/layout/row-import/row-import-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { PropertyRows } from '../shared/property-rows';

/** Adds the properties of a CSV file. */
@Component({
  selector: 'app-import-properties-page',
  imports: [RowImportComponent, ScrollWrapperComponent, TopNavComponent, WrapperComponent],
  template: `
    <vesk-top-nav title="Import Properties" canGoBack />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        <vesk-row-import addText="Add Properties" [rows]="rows" (finished)="showList()" />
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
})
export class ImportPropertiesPage {
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);

  protected readonly rows = new RowImport(inject(PropertyRows));

  protected showList(): void {
    // It may be below the panel already.
    this.panel.closeRightSidePanel();
    void this.navCtrl.navigateForward('properties');
  }
}
