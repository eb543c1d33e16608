import { Component, ViewEncapsulation } from '@angular/core';

/** A notice. Its background tells the kind: set "yellow-background" or another class of `src/styles/_notices.scss`. */
@Component({
  selector: 'vesk-alert',
  template: '<ng-content />',
  styleUrl: './alert-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AlertComponent {}
