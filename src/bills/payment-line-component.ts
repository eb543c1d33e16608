import { Component, computed, input } from '@angular/core';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { PaymentPart } from '~/models/invoice';

/** A line such as "Credit Card - $100 + $2.90 (2.9% processing fee)". */
@Component({
  selector: 'app-payment-line',
  imports: [TranslatePipe, VCurrencyPipe],
  template: `
    {{ part().from_type_name || 'Credit Card' | translate }} - {{ part().amount | vcurrency }}
    @if (fee()) {
      + {{ fee() | vcurrency }}
      {{ '({percent}% processing fee)' | translate: { percent: part().fee?.percentage ?? 0 } }}
    }
  `,
  styles: ':host { display: block; color: var(--vesk-text-secondary); font-size: 14px; line-height: 1.6; }',
})
export class PaymentLineComponent {
  readonly part = input.required<PaymentPart>();

  protected readonly fee = computed(() => Math.abs(this.part().fee?.amount ?? 0));
}
