import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** A check box drawn as a wide button. */
@Component({
  selector: 'vesk-checkbox-button',
  imports: [TranslatePipe],
  template: `
    <button type="button" [attr.aria-pressed]="checked()" (click)="checked.set(!checked())">
      {{ label() | translate }}
    </button>
  `,
  styleUrl: './checkbox-button-component.scss',
})
export class CheckboxButtonComponent {
  readonly label = input<string | null>();
  readonly checked = model(false);
}
