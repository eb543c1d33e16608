import { Component, ViewEncapsulation } from '@angular/core';

/** Frames lines that belong together. */
@Component({
  selector: 'vesk-card',
  template: '<section><ng-content /></section>',
  styleUrl: './card-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardComponent {}
