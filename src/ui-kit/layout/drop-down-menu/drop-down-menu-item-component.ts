import { Component, input } from '@angular/core';
import { IconComponent } from '../icon/icon-component';

/** An entry of a `vesk-drop-down-menu`. The page listens to its `click`. */
@Component({
  selector: 'vesk-drop-down-menu-item',
  imports: [IconComponent],
  template: `
    <button type="button" role="menuitem" class="popover-choice">
      @if (icon()) {
        <vesk-icon class="no-margin" [name]="icon()" />
      }
      <ng-content />
    </button>
  `,
})
export class DropDownMenuItemComponent {
  readonly icon = input<string | null>();
}
