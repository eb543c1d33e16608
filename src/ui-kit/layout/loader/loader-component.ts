import { Component, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Three dots that rise and fall in a wave while a part of the page loads. */
@Component({
  selector: 'vesk-loader',
  imports: [TranslatePipe],
  template: `
    <i></i><i></i><i></i>
    <span class="visually-hidden">{{ 'Loading...' | translate }}</span>
  `,
  styleUrl: './loader-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { role: 'status' },
})
export class LoaderComponent {}
