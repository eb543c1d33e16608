import { Component, ViewEncapsulation } from '@angular/core';

/** A notice. Its ground says which kind: "yellow-background" and the other classes of `src/styles/_notices.scss`. */
@Component({
  selector: 'vesk-alert',
  template: '<ng-content />',
  styleUrl: './alert-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AlertComponent {}
