import { Component, inject } from '@angular/core';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TwoColumnRowComponent } from '~/ui-kit/elements/two-column-row/two-column-row-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './button-examples.html' with { loader: 'text' };

@Component({
  imports: [ButtonComponent, ExampleComponent, ExampleGroupComponent, TwoColumnRowComponent],
  templateUrl: './button-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class ButtonExamples {
  protected readonly showcase = inject(ShowcaseState);
}
