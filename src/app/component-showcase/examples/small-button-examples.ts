import { Component, inject } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { RoundButtonRowComponent } from '~/ui-kit/layout/round-button-row/round-button-row-component';
import { RoundButtonComponent } from '~/ui-kit/layout/round-button/round-button-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { SmallRoundButtonComponent } from '~/ui-kit/layout/small-round-button/small-round-button-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './small-button-examples.html' with { loader: 'text' };

@Component({
  imports: [
    AgentButtonComponent,
    CardButtonComponent,
    CardComponent,
    ExampleComponent,
    ExampleGroupComponent,
    PillButtonComponent,
    RoundButtonComponent,
    RoundButtonRowComponent,
    RowComponent,
    SmallButtonComponent,
    SmallRoundButtonComponent,
    TagComponent,
    TextComponent,
    ToggleComponent,
  ],
  templateUrl: './small-button-examples.html',
  styles: '.line { display: flex; flex-wrap: wrap; align-items: center; gap: 12px; }',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class SmallButtonExamples {
  protected readonly showcase = inject(ShowcaseState);

  protected readonly refuse = async () => {
    await new Promise((done) => setTimeout(done, 600));
    throw new Error('This example is never saved.');
  };

  protected log(isOn: boolean): void {
    console.log('Toggle changed:', isOn);
  }
}
