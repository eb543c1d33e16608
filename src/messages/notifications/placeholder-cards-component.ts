import { Component, computed, input } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';

/** Ten cards that keep the place of a list while it loads. */
@Component({
  selector: 'app-placeholder-cards',
  imports: [CardComponent],
  template: `
    @for (card of cards; track $index) {
      <vesk-card>
        @for (line of lineList(); track $index) {
          <span></span>
        }
      </vesk-card>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
      animation: appear var(--vesk-duration) 300ms both;
    }
    span {
      display: block;
      height: 14px;
      margin-block: 4px;
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-hover);
    }
    span + span {
      width: 40%;
      margin-top: 10px;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class PlaceholderCardsComponent {
  readonly lines = input.required<number>();

  protected readonly cards = Array.from({ length: 10 });
  protected readonly lineList = computed(() => Array.from({ length: this.lines() }));
}
