import { Component, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Shown in place of a page whose code could not be loaded. */
@Component({
  selector: 'app-missing-page',
  imports: [TranslatePipe],
  template: `
    {{ 'This page could not be loaded.' | translate }}
    <button type="button" class="action-body-inline" (click)="again.emit()">
      {{ 'Try Again' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: grid;
      place-content: start center;
      justify-items: center;
      gap: 12px;
      padding: 32px 16px;
      color: var(--vesk-text-secondary);
      text-align: center;
    }
  `,
})
export class MissingPageComponent {
  readonly again = output();
}
