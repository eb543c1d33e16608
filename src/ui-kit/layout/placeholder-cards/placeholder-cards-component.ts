import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '../../elements/card/card-component';

/**
 * Keeps the place of cards while they are loading:
 *
 *     <vesk-load-error [query]="bills"><vesk-placeholder-cards [count]="4" height="72px" /></vesk-load-error>
 */
@Component({
  selector: 'vesk-placeholder-cards',
  imports: [CardComponent, TranslatePipe],
  template: `
    @for (card of cards(); track card) {
      <vesk-card [style.height]="height()"><i></i><i></i></vesk-card>
    }
    <span class="visually-hidden">{{ 'Loading...' | translate }}</span>
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
      // Cards that come in a moment need no placeholder.
      animation: vesk-appear 200ms 300ms backwards;
    }
    vesk-card {
      overflow: hidden;
    }
    i {
      display: block;
      width: 60%;
      height: 12px;
      margin: 4px 0 14px;
      border-radius: 6px;
      background: var(--vesk-border);
    }
    i + i {
      width: 35%;
    }
  `,
  host: { role: 'status' },
})
export class PlaceholderCardsComponent {
  readonly count = input(1);
  readonly height = input('160px');

  protected readonly cards = computed(() => [...Array(this.count()).keys()]);
}
