import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** A few suggested names or titles in a row. A press chooses one. */
@Component({
  selector: 'app-suggestion-links',
  imports: [TranslatePipe],
  template: `
    @for (suggestion of suggestions(); track suggestion) {
      @if (!$first) {
        <span aria-hidden="true">•</span>
      }
      <button type="button" class="clickable-body-inline" (click)="chosen.emit(suggestion)">
        {{ suggestion | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      --text-color: var(--vesk-accent);
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: flex-end;
      gap: 4px 8px;
      color: var(--vesk-text-muted);
    }
  `,
})
export class SuggestionLinksComponent {
  readonly suggestions = input.required<readonly string[]>();
  readonly chosen = output<string>();
}
