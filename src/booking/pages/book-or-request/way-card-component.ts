import { Component, input, output } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';

/** One way to book. */
@Component({
  selector: 'app-way-card',
  imports: [CardButtonComponent, CardComponent, ImageComponent, InitialsIconComponent],
  template: `
    <vesk-card class="card-button-only">
      <vesk-card-button (action)="chosen.emit()">
        <span class="with-icon">
          <span class="picture">
            @if (image(); as image) {
              <vesk-image class="no-margin" width="22" [src]="image" />
            } @else {
              <vesk-initials-icon [fullName]="header()" />
            }
          </span>
          <span class="lines">
            <b>{{ header() }}</b>
            @if (body(); as body) {
              <span [innerHTML]="body"></span>
            }
          </span>
        </span>
      </vesk-card-button>
    </vesk-card>
  `,
  styleUrl: '../small-page.scss',
  styles: `
    .picture {
      display: grid;
      flex: none;
      place-items: center;
      min-width: 36px;
      min-height: 36px;
    }
    .lines {
      display: grid;
      gap: 2px;

      > span {
        color: var(--vesk-text-secondary);
        font-size: 13px;
      }
    }
    b {
      font-weight: 600;
    }
  `,
})
export class WayCardComponent {
  /** Shown as it is. */
  readonly header = input.required<string>();
  /** Without it, the initials of the header. */
  readonly image = input<string>();
  /** Markup. */
  readonly body = input<string>();
  readonly chosen = output();
}
