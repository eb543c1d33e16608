import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';
import { guardPress } from '../../press-guard';
import { RippleDirective } from '../ripple/ripple-directive';

/** A raised round button with a picture, and its label under it. */
@Component({
  selector: 'vesk-round-button',
  imports: [ImageComponent, RippleDirective, TranslatePipe],
  templateUrl: './round-button-component.html',
  styleUrl: './round-button-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class RoundButtonComponent {
  /** The width in pixels. If set, the button shows only its `image`, and the label is for screen readers. */
  readonly buttonWidth = input<number | null>();
  readonly imageWidth = input<number | null>();
  readonly image = input<string | null>();
  readonly icon = input<string | null>();
  readonly label = input<string | null>();
  readonly rippleColor = input('rgba(251, 251, 251, 0.1)');
  readonly action = output<void>();

  protected readonly press = guardPress(() => this.action.emit());
}
