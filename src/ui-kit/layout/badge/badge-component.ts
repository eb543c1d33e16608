import { Component, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Tone } from '../../elements/image/picture';

/** A state in a word: red is urgent or failed, amber waits, accent goes well, blue is about guests. */
@Component({
  selector: 'vesk-badge',
  imports: [TranslatePipe],
  template: '{{ text() | translate }}',
  styleUrl: './badge-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[class]': 'tone()' },
})
export class BadgeComponent {
  readonly text = input.required<string>();
  readonly tone = input<Tone | null>();
}
