import { Component } from '@angular/core';

/** Holds two form fields that belong together. */
@Component({
  selector: 'vesk-field-pair',
  template: '<div><ng-content /></div>',
})
export class FieldPairComponent {}
