/*
 * Draws a card that is one large button, with an icon beside a header and an optional line of
 * help. It knows nothing of where the way leads: a press is passed on as an output without a
 * value, and the parent decides what follows.
 */
import { Component, input, output } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

/** One of the ways to do a step: `<app-way-card icon="assets/img/csv.svg" header="Upload Pros" (action)="…" />`. */
@Component({
  selector: 'app-way-card',
  imports: [CardButtonComponent, CardComponent, ImageComponent, TextComponent],
  template: `
    <vesk-card class="card-button-only subtle-zoom">
      <vesk-card-button (action)="action.emit()">
        <span class="line">
          <vesk-image width="20" [src]="icon()" />
          <span class="texts">
            <vesk-text [header]="header()" />
            @if (helper()) {
              <vesk-text [helper]="helper()" />
            }
          </span>
        </span>
      </vesk-card-button>
    </vesk-card>
  `,
  styles: `
    @use 'icon-lines';

    :host {
      display: block;
    }
  `,
})
export class WayCardComponent {
  readonly icon = input.required<string>();
  readonly header = input.required<string>();
  /**
   * Without it, or with an empty text, the second line is left out entirely.
   */
  readonly helper = input<string>();

  /**
   * The parent has to listen, since the card does nothing else on a press.
   */
  readonly action = output();
}
