import { Component, ViewEncapsulation } from '@angular/core';

/** A line between two parts of a page or card. */
@Component({
  selector: 'vesk-divider',
  template: '',
  styleUrl: './divider-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { role: 'separator' },
})
export class DividerComponent {}
