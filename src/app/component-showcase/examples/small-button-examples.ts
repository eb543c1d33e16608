import { Component, inject } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { RoundButtonComponent } from '~/ui-kit/layout/round-button/round-button-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { SmallRoundButtonComponent } from '~/ui-kit/layout/small-round-button/small-round-button-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './small-button-examples.html' with { loader: 'text' };

@Component({
  imports: [
    CardButtonComponent,
    CardComponent,
    ExampleComponent,
    ExampleGroupComponent,
    PillButtonComponent,
    RoundButtonComponent,
    RowComponent,
    SmallButtonComponent,
    SmallRoundButtonComponent,
    TextComponent,
    ToggleComponent,
  ],
  templateUrl: './small-button-examples.html',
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
export class SmallButtonExamples {
  protected readonly showcase = inject(ShowcaseState);
  protected log(value: unknown): void {
    console.log('Toggle changed:', value);
  }
}
