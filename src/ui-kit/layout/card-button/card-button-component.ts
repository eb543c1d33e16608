import { booleanAttribute, Component, input, output, ViewEncapsulation } from '@angular/core';
import { ImageComponent } from '../../elements/image/image-component';
import { guardPress } from '../../press-guard';

/**
 * A row of a card that opens something. Other controls (`vesk-tag`, `vesk-toggle`, or any element with the attribute
 * `beside`) stand beside the button if they are direct children of this element: a button inside a button is out of
 * reach for keyboards and screen readers.
 */
@Component({
  selector: 'vesk-card-button',
  imports: [ImageComponent],
  templateUrl: './card-button-component.html',
  styleUrl: './card-button-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardButtonComponent {
  readonly hideArrow = input(false, { transform: booleanAttribute });
  /** A picture in the place of the chevron. */
  readonly customIcon = input<string | null>();
  readonly customArrowPositon = input<Record<string, string> | null>();
  readonly testId = input<string | null>();
  readonly action = output<void>();

  protected readonly press = guardPress(() => this.action.emit());
}
