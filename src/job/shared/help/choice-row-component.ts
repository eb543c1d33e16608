import { Component, input, output } from '@angular/core';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

/** A row of a card that opens something: a picture beside a header and a text. */
@Component({
  selector: 'app-choice-row',
  imports: [CardButtonComponent, ImageComponent, TextComponent],
  template: `
    <vesk-card-button (action)="action.emit()">
      <span class="choice">
        <vesk-image [src]="image()" />
        <span class="words"><vesk-text [header]="header()" /><vesk-text [secondaryBody]="text()" /></span>
      </span>
    </vesk-card-button>
  `,
  styles: `
    :host {
      display: block;
    }
    .choice {
      display: flex;
      align-items: center;
      gap: 16px;
    }
    vesk-image {
      flex: none;
      width: 25px;
      height: 25px;
    }
    .words {
      display: grid;
      gap: 2px;
    }
  `,
})
export class ChoiceRowComponent {
  readonly image = input.required<string>();
  readonly header = input.required<string>();
  readonly text = input.required<string>();
  readonly action = output<void>();
}
