import { Component, inject, ViewEncapsulation } from '@angular/core';
import { SECONDARY_LAYER } from '../../secondary-layer';

/** Frames lines that belong together. */
@Component({
  selector: 'vesk-card',
  template: '<section><ng-content /></section>',
  styleUrl: './card-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[class.secondary-layer]': 'isSecondaryLayer()' },
})
export class CardComponent {
  protected readonly isSecondaryLayer = inject(SECONDARY_LAYER);
}
