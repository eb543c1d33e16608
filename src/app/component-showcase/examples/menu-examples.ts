import { Component, signal } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { DropdownSelectMenuComponent } from '~/ui-kit/layout/dropdown-menu/dropdown-select-menu-component';
import { PopupOverlayComponent } from '~/ui-kit/layout/popup-overlay/popup-overlay-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './menu-examples.html' with { loader: 'text' };

@Component({
  imports: [
    ButtonComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    DropdownSelectMenuComponent,
    ExampleComponent,
    ExampleGroupComponent,
    PopupOverlayComponent,
    RowComponent,
    TextComponent,
  ],
  templateUrl: './menu-examples.html',
  styles: `
    .line {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 8px;
    }
  `,
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class MenuExamples {
  protected readonly sorting = [
    { value: 'name', label: 'Name' },
    { value: 'date', label: 'Date' },
  ];
  protected readonly sortedBy = signal('name');
  protected readonly overlay = signal<'center' | 'bottom' | null>(null);
  protected readonly openCentred = () => this.overlay.set('center');
  protected readonly openSheet = () => this.overlay.set('bottom');

  protected log(action: string): void {
    console.log('Menu action:', action);
  }
}
