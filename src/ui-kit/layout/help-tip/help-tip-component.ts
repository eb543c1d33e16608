import { Component, input } from '@angular/core';
import { MatTooltip } from '@angular/material/tooltip';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';

/** A question mark that shows its explanation while the pointer is on it, or after a press. */
@Component({
  selector: 'vesk-help-tip',
  imports: [ImageComponent, MatTooltip, TranslatePipe],
  template: `
    <button
      #tip="matTooltip"
      type="button"
      matTooltipPosition="below"
      matTooltipTouchGestures="off"
      [matTooltip]="text()"
      [attr.aria-label]="'Help' | translate"
      (click)="$event.pointerType === 'touch' ? tip.toggle() : tip.show()"
    >
      <vesk-image class="no-margin" width="16" src="assets/img/help-circle-outline.svg" />
    </button>
  `,
  styles: `
    button {
      display: grid;
      place-items: center;
      width: 28px;
      height: 28px;
      border: 0;
      padding: 0;
      background: none;
      color: var(--vesk-text-muted);
      cursor: help;
    }
  `,
})
export class HelpTipComponent {
  /** The explanation, already translated. */
  readonly text = input.required<string>();
}
