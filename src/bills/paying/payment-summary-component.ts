import { Component, computed, input } from '@angular/core';
import type { Query } from '~/core/data/query';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { InvoiceCredit, InvoicePaymentPreview } from '~/models/invoice';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { PaymentLineComponent } from '../payment-line-component';

/** The card that says what a payment will charge. */
@Component({
  selector: 'app-payment-summary',
  imports: [
    CardComponent,
    LoadErrorComponent,
    LoaderComponent,
    PaymentLineComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  template: `
    <vesk-card>
      <h2 class="header-inline">{{ 'Payment Summary' | translate }}</h2>
      <div class="lines" aria-live="polite">
        @if (notice(); as notice) {
          <p class="helper-inline">{{ notice | translate }}</p>
        } @else if (preview().data(); as preview) {
          @for (part of parts(); track $index) {
            <app-payment-line [part]="part" />
          }
          @let total = preview.total_fee_amount + amount() | vcurrency;
          <p class="total header-inline">{{ 'Total Cost: {total}' | translate: { total } }}</p>
        } @else if (preview().error()) {
          <vesk-load-error [query]="preview()" />
        } @else {
          <vesk-loader />
        }
      </div>
    </vesk-card>
  `,
  styles: `
    :host {
      display: block;
    }
    h2,
    p {
      display: block;
      margin: 0;
    }
    .lines {
      min-height: 56px;
      margin-top: 8px;
    }
    .total {
      margin-top: 8px;
    }
  `,
})
export class PaymentSummaryComponent {
  readonly preview = input.required<Query<InvoicePaymentPreview>>();
  /** In cents, without the fees. */
  readonly amount = input.required<number>();
  /** Replaces the summary. */
  readonly notice = input<string | null>();
  /** Credits whose titles replace the names in the preview. */
  readonly credits = input<readonly InvoiceCredit[]>();

  protected readonly parts = computed(() => {
    const credits = this.credits();
    return (this.preview().data()?.items ?? [])
      .flatMap((item) => item.preview.cleaning_detail.payments)
      .filter(({ amount }) => amount > 0)
      .map((part) =>
        credits
          ? { ...part, from_type_name: credits.find(({ from_type }) => from_type === part.from_type)?.title }
          : part,
      );
  });
}
