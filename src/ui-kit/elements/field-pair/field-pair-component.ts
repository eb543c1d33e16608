import { Component } from '@angular/core';

/** Holds two form fields that belong together, one below the other. */
@Component({
  selector: 'vesk-field-pair',
  template: '<ng-content />',
  host: { class: 'fields' },
})
export class FieldPairComponent {}
