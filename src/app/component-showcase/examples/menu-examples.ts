import { Component, inject, signal } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AiLoaderComponent } from '~/ui-kit/layout/ai-loader/ai-loader-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { DropdownSelectMenuComponent } from '~/ui-kit/layout/dropdown-menu/dropdown-select-menu-component';
import { HeaderToggleComponent } from '~/ui-kit/layout/header-toggle/header-toggle-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { PopupOverlayComponent } from '~/ui-kit/layout/popup-overlay/popup-overlay-component';
import { RoundButtonRowComponent } from '~/ui-kit/layout/round-button-row/round-button-row-component';
import { RoundButtonComponent } from '~/ui-kit/layout/round-button/round-button-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './menu-examples.html' with { loader: 'text' };

@Component({
  imports: [
    AiLoaderComponent,
    ButtonComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    DropdownSelectMenuComponent,
    ExampleComponent,
    ExampleGroupComponent,
    HeaderToggleComponent,
    InitialsIconComponent,
    PhotoNoteComponent,
    PopupOverlayComponent,
    RoundButtonComponent,
    RoundButtonRowComponent,
    SmallButtonComponent,
    TextComponent,
  ],
  templateUrl: './menu-examples.html',
  styles: '.line { display: flex; flex-wrap: wrap; align-items: center; gap: 12px; }',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class MenuExamples {
  protected readonly showcase = inject(ShowcaseState);

  protected readonly properties = [
    { value: 1, label: 'Lakeside Loft', icon: 'home' },
    { value: 2, label: 'Palm Court 4B', icon: 'home' },
  ];
  protected readonly property = signal<number | null>(null);
  protected readonly views = ['Week', 'Day', 'Month'].map((view) => ({ value: view, viewValue: view }));
  protected readonly isOpen = signal(false);
  protected readonly open = async () => this.isOpen.set(true);

  protected log(choice: string): void {
    console.log('Chosen:', choice);
  }
}
