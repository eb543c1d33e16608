import { Component, input } from '@angular/core';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { NoPropertiesComponent } from '../shared/no-properties-component';
import type { ShownProperty } from './shown-property';

/** Takes the place of a `ShownProperty` that is still loading, could not be read or does not exist. */
@Component({
  selector: 'app-property-missing',
  imports: [LoadErrorComponent, NoPropertiesComponent],
  template: `
    @if (property().accountHasNone()) {
      <app-no-properties />
    } @else {
      <vesk-load-error [query]="property().read()" />
    }
  `,
})
export class PropertyMissingComponent {
  readonly property = input.required<ShownProperty>();
}
