import { Component } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';

/** Keeps the place of a card and its button while they load. */
@Component({
  selector: 'app-card-skeleton',
  imports: [CardComponent],
  template: '<vesk-card><span></span><span></span></vesk-card><span class="tall"></span>',
  styles: `
    :host {
      display: grid;
      gap: 16px;
      animation: appear var(--vesk-duration) 300ms both;
    }
    span {
      display: block;
      height: 32px;
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-hover);
    }
    span + span {
      margin-top: 12px;
    }
    .tall {
      height: 44px;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class CardSkeletonComponent {}
