import { Component, inject } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TwoColumnRowComponent } from '~/ui-kit/elements/two-column-row/two-column-row-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { FabButtonComponent } from '~/ui-kit/layout/fab/fab-button-component';
import { FabComponent } from '~/ui-kit/layout/fab/fab-component';
import { RoundButtonRowComponent } from '~/ui-kit/layout/round-button-row/round-button-row-component';
import { RoundButtonComponent } from '~/ui-kit/layout/round-button/round-button-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './button-examples.html' with { loader: 'text' };

@Component({
  imports: [
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    ExampleComponent,
    ExampleGroupComponent,
    FabButtonComponent,
    FabComponent,
    ImageComponent,
    RoundButtonComponent,
    RoundButtonRowComponent,
    TagComponent,
    TextComponent,
    TwoColumnRowComponent,
  ],
  templateUrl: './button-examples.html',
  // Floating buttons stand in the window, so this example has a window of its own.
  styles: '.window { height: 170px; contain: layout; }',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class ButtonExamples {
  protected readonly showcase = inject(ShowcaseState);

  protected log(name: string): void {
    console.log('Pressed:', name);
  }
}
