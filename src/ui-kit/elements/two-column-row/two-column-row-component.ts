import { Component, ViewEncapsulation } from '@angular/core';

/** Two blocks of the same width side by side, mostly fields or buttons. */
@Component({
  selector: 'vesk-two-column-row',
  template: '<ng-content />',
  styles: `
    vesk-two-column-row {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 6px;
      width: 100%;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class TwoColumnRowComponent {}
