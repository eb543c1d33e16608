import { Component, input } from '@angular/core';
import { ImageComponent } from '../../elements/image/image-component';

/** An entry of a `vesk-drop-down-menu`. The page listens to its `click`. */
@Component({
  selector: 'vesk-drop-down-menu-item',
  imports: [ImageComponent],
  template: `
    <button type="button" role="menuitem" class="popover-choice">
      @if (icon(); as icon) {
        <vesk-image class="no-margin" [src]="'assets/svg/' + icon + '.svg'" />
      }
      <ng-content />
    </button>
  `,
  styles: ':host { display: block; }',
})
export class DropDownMenuItemComponent {
  readonly icon = input<string | null>();
}
