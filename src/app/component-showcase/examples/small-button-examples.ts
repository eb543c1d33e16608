import { Component } from '@angular/core';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { PillButtonComponent } from '~/ui-kit/layout/pill-button/pill-button-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { SmallRoundButtonComponent } from '~/ui-kit/layout/small-round-button/small-round-button-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './small-button-examples.html' with { loader: 'text' };

@Component({
  imports: [
    AgentButtonComponent,
    ExampleComponent,
    ExampleGroupComponent,
    PillButtonComponent,
    SmallButtonComponent,
    SmallRoundButtonComponent,
  ],
  templateUrl: './small-button-examples.html',
  styles: '.line { display: flex; flex-wrap: wrap; align-items: center; gap: 12px; }',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class SmallButtonExamples {}
