import { Component, input, output } from '@angular/core';
import { CardComponent } from '../../elements/card/card-component';
import { ImageComponent } from '../../elements/image/image-component';
import { CardButtonComponent } from '../card-button/card-button-component';
import { InitialsIconComponent } from '../initials-icon/initials-icon-component';

/**
 * A choice on a page that asks what to do next. The page translates the texts:
 *
 *     <vesk-choice-card image="assets/img/app.svg" [name]="'Add Pro' | translate" (chosen)="addPro()">
 *       {{ 'They get your jobs first.' | translate }}
 *     </vesk-choice-card>
 */
@Component({
  selector: 'vesk-choice-card',
  imports: [CardButtonComponent, CardComponent, ImageComponent, InitialsIconComponent],
  template: `
    <vesk-card class="card-button-only">
      <vesk-card-button (action)="chosen.emit()">
        <span class="choice">
          <span class="picture">
            @if (image(); as image) {
              <vesk-image class="no-margin" width="24" [src]="image" />
            } @else {
              <vesk-initials-icon [fullName]="fullName() || name()" />
            }
          </span>
          <span class="texts">
            <span class="header-inline">{{ name() }}</span>
            @if (helper()) {
              &ngsp;<span class="helper-inline">{{ helper() }}</span>
            }
            <span class="text secondary-body-inline"><ng-content /></span>
          </span>
        </span>
      </vesk-card-button>
    </vesk-card>
  `,
  styles: `
    :host {
      display: block;
    }
    .text {
      display: grid;
      gap: 2px;
    }
    .choice {
      display: flex;
      align-items: center;
      gap: 12px;
      padding-block: 6px;
    }
    .picture {
      display: grid;
      flex: none;
      place-items: center;
      min-width: 36px;
      min-height: 36px;
    }
    .texts {
      min-width: 0;
      overflow-wrap: anywhere;
    }
    vesk-image {
      color: var(--vesk-text-muted);
    }
  `,
})
export class ChoiceCardComponent {
  /** Without a picture, the card shows the initials of the name. */
  readonly image = input<string>();
  readonly name = input.required<string>();
  /** The name that the initials come from, if the card shows only a part of it. */
  readonly fullName = input<string>();
  readonly helper = input<string>();
  readonly chosen = output();
}
