import { Component, computed, input } from '@angular/core';

/** Grey cards in the place of those that are on their way. */
@Component({
  selector: 'app-placeholder-cards',
  template: `
    @for (card of cards(); track $index) {
      <div><i></i><i></i></div>
    }
  `,
  styles: `
    @use './to-dos/placeholder';

    :host {
      display: grid;
      gap: 12px;
    }
    div {
      @include placeholder.card;
    }
    i {
      @include placeholder.bar;
      width: 60%;
    }
    i + i {
      width: 35%;
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class PlaceholderCardsComponent {
  readonly count = input.required<number>();
  protected readonly cards = computed(() => Array.from({ length: this.count() }));
}
