import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Keeps the place of cards that are on their way. */
@Component({
  selector: 'app-placeholder-cards',
  imports: [TranslatePipe],
  template: `
    @for (card of cards(); track card) {
      <i [style.height]="height()"></i>
    }
    <span class="visually-hidden">{{ 'Loading...' | translate }}</span>
  `,
  styles: `
    :host {
      display: grid;
      gap: 10px;
      animation: vesk-appear 200ms 300ms backwards;
    }
    i {
      border-radius: var(--vesk-radius-md);
      background: var(--vesk-bg-raised);
      animation: pulse 1s ease-in-out infinite alternate;
    }
    @keyframes pulse {
      to {
        opacity: 0.5;
      }
    }
  `,
  host: { role: 'status' },
})
export class PlaceholderCardsComponent {
  readonly count = input(1);
  readonly height = input('160px');

  protected readonly cards = computed(() => [...Array(this.count()).keys()]);
}
