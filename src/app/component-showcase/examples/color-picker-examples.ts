import { Component, inject } from '@angular/core';
import { ColorPickerComponent } from '~/ui-kit/elements/color-picker/color-picker-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './color-picker-examples.html' with { loader: 'text' };

@Component({
  imports: [ColorPickerComponent, ExampleComponent, ExampleGroupComponent],
  templateUrl: './color-picker-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class ColorPickerExamples {
  protected readonly showcase = inject(ShowcaseState);
}
