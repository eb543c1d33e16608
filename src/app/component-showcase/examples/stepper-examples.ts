import { Component, inject } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { StepperComponent } from '~/ui-kit/layout/stepper/stepper-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './stepper-examples.html' with { loader: 'text' };

@Component({
  imports: [
    ButtonComponent,
    ExampleComponent,
    ExampleGroupComponent,
    RowComponent,
    StepperComponent,
    TextComponent,
  ],
  templateUrl: './stepper-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class StepperExamples {
  protected readonly showcase = inject(ShowcaseState);
  protected readonly search = [
    {
      text: 'Ana Ruiz accepted',
      data: { type: 'accepted', show_at: '2026-10-14T17:05:00Z', homekeeper_id: 4 },
    },
    {
      text: 'The pro declined, saying she is away',
      data: { type: 'declined', show_at: '2026-10-14T16:00:00Z' },
    },
    { text: 'The next pro is contacted at 5:00 PM', data: {} },
  ];
  protected readonly notified = { notifications: { app: { status: 'sent' }, sms: { status: 'failed' } } };

  protected log(proId: number): void {
    console.log('View pro:', proId);
  }
}
