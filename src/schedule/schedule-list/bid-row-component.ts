import { Component, computed, inject, input } from '@angular/core';
import { nameOf } from '~/core/format/name-of';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { JobCard } from '~/models/job-card';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardActions } from './card-actions';
import { getNonAcceptedPros, shouldShowHistoryInsteadOfBids } from './card-facts';

/** Offers a job's bids. Once a bid is accepted, lists the others. */
@Component({
  selector: 'app-bid-row',
  imports: [TextComponent, TranslatePipe, VCurrencyPipe],
  template: `
    {{ 'There are some bids available for this job.' | translate }}
    @if (history(); as pros) {
      <div>{{ 'History:' | translate }}</div>
      @for (pro of pros; track pro.id ?? $index) {
        <div>{{ nameOf(pro) }} - {{ pro.amount | vcurrency }}</div>
      }
    } @else {
      <vesk-text class="link" actionBody="View Bids" (action)="actions.goToBidsPage(card())" />
    }
  `,
})
export class BidRowComponent {
  protected readonly actions = inject(CardActions);

  readonly card = input.required<JobCard>();

  protected readonly history = computed(() =>
    shouldShowHistoryInsteadOfBids(this.card()) ? getNonAcceptedPros(this.card()) : null,
  );
  protected readonly nameOf = nameOf;
}
