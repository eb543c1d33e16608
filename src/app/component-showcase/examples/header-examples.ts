import { Component, signal } from '@angular/core';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DesktopHeaderComponent } from '~/ui-kit/layout/desktop-header/desktop-header-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './header-examples.html' with { loader: 'text' };

@Component({
  imports: [
    DesktopHeaderComponent,
    ExampleComponent,
    ExampleGroupComponent,
    SmallButtonComponent,
    TextComponent,
  ],
  templateUrl: './header-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class HeaderExamples {
  protected readonly isLoading = signal(false);

  protected reload(): void {
    this.isLoading.set(true);
    setTimeout(() => this.isLoading.set(false), 3000);
  }
}
