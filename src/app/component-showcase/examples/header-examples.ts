import { Component, signal } from '@angular/core';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageHeader } from '~/core/navigation/page-header';
import type { SelectItem } from '~/models/select-item';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { HeaderDatepickerComponent } from '~/ui-kit/elements/header-datepicker/header-datepicker-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DesktopHeaderComponent } from '~/ui-kit/layout/desktop-header/desktop-header-component';
import { HeaderToggleComponent } from '~/ui-kit/layout/header-toggle/header-toggle-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './header-examples.html' with { loader: 'text' };
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';

const named = (...names: string[]): SelectItem<string>[] =>
  names.map((name) => ({ value: name.toLowerCase(), viewValue: name }));

@Component({
  imports: [
    PageHeaderComponent,
    DesktopHeaderComponent,
    ExampleComponent,
    ExampleGroupComponent,
    FilterComponent,
    HeaderDatepickerComponent,
    HeaderToggleComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TextComponent,
  ],
  templateUrl: './header-examples.html',
  providers: [
    { provide: EXAMPLE_SOURCE, useValue: source },
    // Keeps the example apart from the showcase's own header and panel.
    { provide: PageHeader, useValue: null },
    { provide: IN_PANEL, useValue: signal(false) },
  ],
})
export class HeaderExamples {
  protected readonly isLoading = signal(false);
  protected readonly views = named('Week', 'Day', 'Month');
  protected readonly properties = named('Lakeside Loft', 'Palm Court 4B', 'Canyon House');

  protected reload(): void {
    this.isLoading.set(true);
    setTimeout(() => this.isLoading.set(false), 3000);
  }
}
