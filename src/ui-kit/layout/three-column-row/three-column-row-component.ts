import { Component, ViewEncapsulation } from '@angular/core';

/** Three elements side by side, each as wide as the others. */
@Component({
  selector: 'vesk-three-column-row',
  template: '<ng-content />',
  styleUrl: './three-column-row-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ThreeColumnRowComponent {}
