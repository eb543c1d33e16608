import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Says in place what is wrong: under a field, a form or a step. */
@Component({
  selector: 'vesk-error-message',
  imports: [TranslatePipe],
  template: `
    @if (markup()) {
      <span class="body-text" [innerHTML]="text() | translate"></span>
    } @else {
      <span class="body-text">{{ text() | translate }}</span>
    }
  `,
  styles: `
    vesk-error-message {
      --text-color: currentcolor;
      display: block;
      color: var(--vesk-red);
      font-size: 12px;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  // A message that appears is read out at once.
  host: { role: 'alert', '[style.display]': 'text() ? null : "none"' },
})
export class ErrorMessageComponent {
  readonly text = input<string | null>();
  /** The text holds bold words or links. Only for our own texts, never for what the back end says. */
  readonly markup = input(false, { transform: booleanAttribute });
}
