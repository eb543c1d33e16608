import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Says what is wrong, right below a field, a form or a step. */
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
  // Screen readers read a new message at once.
  host: { role: 'alert', '[style.display]': 'text() ? null : "none"' },
})
export class ErrorMessageComponent {
  readonly text = input<string | null>();
  /** Allows bold words and links in the text. Only for our own texts, never for what the back end says. */
  readonly markup = input(false, { transform: booleanAttribute });
}
