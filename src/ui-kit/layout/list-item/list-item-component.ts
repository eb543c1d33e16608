import { booleanAttribute, Component, computed, input, ViewEncapsulation } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import { ImageComponent } from '../../elements/image/image-component';
import type { Tone } from '../../elements/image/picture';
import { guardPress } from '../../press-guard';
import { BadgeComponent } from '../badge/badge-component';

/**
 * A line of a card or list: an icon in its tone, a header, a text, a badge for the state, and what the page puts
 * inside. With an action, the line is a button.
 */
@Component({
  selector: 'vesk-list-item',
  imports: [BadgeComponent, ImageComponent],
  templateUrl: './list-item-component.html',
  styleUrl: './list-item-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ListItemComponent {
  readonly icon = input<string | null>();
  readonly header = input.required<string>();
  readonly body = input<string | null>();
  readonly badge = input<string | null>();
  readonly tone = input<Tone | null>();
  /** Whether the texts are translated. Off for texts that people wrote. */
  readonly translate = input(true, { transform: booleanAttribute });
  readonly action = input<(() => unknown) | null>();

  protected readonly texts = computed(() => {
    const [header = '', body = ''] = [this.header(), this.body() ?? ''].map((text) =>
      this.translate() ? translate(text) : text,
    );
    return { header, body };
  });
  protected readonly press = guardPress(() => void this.action()?.());
}
