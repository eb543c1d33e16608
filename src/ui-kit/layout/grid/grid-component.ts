import { Component, ViewEncapsulation } from '@angular/core';

/**
 * Sets its children side by side in columns of equal width, as many as fit. A page that needs other columns
 * sets `grid-template-columns` on the element, or the least width of a column by `--column-width`.
 */
@Component({
  selector: 'vesk-grid',
  template: '<ng-content />',
  styleUrl: './grid-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class GridComponent {}
