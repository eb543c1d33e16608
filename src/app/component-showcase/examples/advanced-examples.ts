import { Component, inject } from '@angular/core';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { HeaderToggleComponent } from '~/ui-kit/layout/header-toggle/header-toggle-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { RoundButtonComponent } from '~/ui-kit/layout/round-button/round-button-component';
import { RoundButtonRowComponent } from '~/ui-kit/layout/round-button-row/round-button-row-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './advanced-examples.html' with { loader: 'text' };

@Component({
  imports: [
    AgentButtonComponent,
    ExampleComponent,
    ExampleGroupComponent,
    HeaderToggleComponent,
    InitialsIconComponent,
    PhotoNoteComponent,
    RoundButtonComponent,
    RoundButtonRowComponent,
  ],
  templateUrl: './advanced-examples.html',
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
export class AdvancedExamples {
  protected readonly showcase = inject(ShowcaseState);
  protected readonly views = [
    { value: 'week', viewValue: 'Week' },
    { value: 'month', viewValue: 'Month' },
  ];

  protected log(view: string): void {
    console.log('View changed:', view);
  }
}
