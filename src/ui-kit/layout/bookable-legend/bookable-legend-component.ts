import { Component, input } from '@angular/core';
import { RowComponent } from '../../elements/row/row-component';
import { TextComponent } from '../../elements/text/text-component';

/** Explains the two colours of a calendar of free times. */
@Component({
  selector: 'vesk-bookable-legend',
  imports: [RowComponent, TextComponent],
  template: `
    <vesk-row class="flex">
      <span class="on"></span><vesk-text [body]="labelOn()" /> <span class="off"></span
      ><vesk-text [body]="labelOff()" />
    </vesk-row>
  `,
  styles: `
    span {
      width: 18px;
      height: 18px;
      margin-right: 6px;
      border: 1px solid var(--vesk-border-strong);
      border-radius: 4px;
    }
    .on {
      border-color: transparent;
      background: var(--vesk-accent);
    }
    .off {
      margin-left: 16px;
      background: var(--vesk-bg-card);
    }
  `,
})
export class BookableLegendComponent {
  readonly labelOn = input('Bookable');
  readonly labelOff = input('Not Bookable');
}
