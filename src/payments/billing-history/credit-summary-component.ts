import { Component, input } from '@angular/core';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { BillingBalance } from '~/models/billing-balance';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** Shows the remaining credit, where it came from, and what is still on its way. Amounts are cents. */
@Component({
  selector: 'app-credit-summary',
  imports: [CardComponent, ImageComponent, TranslatePipe, VCurrencyPipe],
  templateUrl: './credit-summary-component.html',
  styleUrl: '../shared/money-page.scss',
})
export class CreditSummaryComponent {
  readonly amount = input<number>();
  readonly details = input<BillingBalance['balance_details']>();
  readonly pending = input(0);
}
