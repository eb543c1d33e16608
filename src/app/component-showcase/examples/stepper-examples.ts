import { Component, computed, inject } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { StepperComponent } from '~/ui-kit/layout/stepper/stepper-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './stepper-examples.html' with { loader: 'text' };

@Component({
  imports: [ButtonComponent, ExampleComponent, ExampleGroupComponent, RowComponent, StepperComponent],
  templateUrl: './stepper-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class StepperExamples {
  protected readonly showcase = inject(ShowcaseState);
  protected readonly items = computed(() =>
    this.showcase.steps.map((text, index) => ({
      text,
      data: { type: index <= this.showcase.currentStep() ? 'accepted' : null },
    })),
  );

  protected readonly search = [
    {
      text: 'Ana was contacted',
      data: { type: 'contacted', show_at: '2026-03-10T09:00:00Z', homekeeper_id: 1 },
    },
    { text: 'The pro declined, saying she is away', data: { type: 'declined' } },
    { text: 'Lee accepted', data: { type: 'accepted', homekeeper_id: 2 } },
  ];
  protected readonly notifications = {
    notifications: { app: { status: 'sent' }, sms: { status: 'queued' }, email: { status: 'bounced' } },
  };
}
