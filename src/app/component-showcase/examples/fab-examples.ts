import { Component, signal } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { FabButtonComponent } from '~/ui-kit/layout/fab/fab-button-component';
import { FabComponent } from '~/ui-kit/layout/fab/fab-component';
import { FabListComponent } from '~/ui-kit/layout/fab/fab-list-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './fab-examples.html' with { loader: 'text' };

@Component({
  imports: [
    ButtonComponent,
    ExampleComponent,
    ExampleGroupComponent,
    FabButtonComponent,
    FabComponent,
    FabListComponent,
    ImageComponent,
    TextComponent,
  ],
  templateUrl: './fab-examples.html',
  // Floating buttons stand in the window, so each example has a window of its own.
  styles: '.window { height: 170px; contain: layout; }',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class FabExamples {
  protected readonly showFab = signal(true);
  protected readonly toggleFab = () => this.showFab.update((isShown) => !isShown);

  protected log(name: string): void {
    console.log('Pressed:', name);
  }
}
