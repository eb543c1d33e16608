import { Component, ViewEncapsulation } from '@angular/core';

/** Spreads round buttons across the width. */
@Component({
  selector: 'vesk-round-button-row',
  template: '<ng-content />',
  styleUrl: './round-button-row-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class RoundButtonRowComponent {}
