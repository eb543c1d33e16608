import { Component, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Three dots that rise and fall in a wave while a part of the page loads. */
@Component({
  selector: 'vesk-loader',
  imports: [TranslatePipe],
  template: `
    <svg viewBox="0 0 150 100" aria-hidden="true">
      <circle cx="50" cy="50" r="6" />
      <circle cx="70" cy="50" r="6" />
      <circle cx="90" cy="50" r="6" />
    </svg>
    <span class="visually-hidden">{{ 'Loading...' | translate }}</span>
  `,
  styleUrl: './loader-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { role: 'status' },
})
export class LoaderComponent {}
