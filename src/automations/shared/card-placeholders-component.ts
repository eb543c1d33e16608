import { Component, computed, input } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';

/** Takes the place of a list of cards while it loads. */
@Component({
  selector: 'app-card-placeholders',
  imports: [CardComponent],
  template: `
    @for (card of cards(); track $index) {
      <vesk-card><span></span></vesk-card>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 10px;
      animation: appear var(--vesk-duration) 300ms both;
    }
    span {
      display: block;
      height: 28px;
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-hover);
      animation: shimmer 1s ease-in-out infinite alternate;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
    @keyframes shimmer {
      to {
        opacity: 0.4;
      }
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class CardPlaceholdersComponent {
  readonly count = input.required<number>();

  protected readonly cards = computed(() => Array.from({ length: this.count() }));
}
