import { Component, input, output } from '@angular/core';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SubscriptionPlanType } from '~/models/plan-subscription';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** Offers VESK+ together with a single job, and shows what both cost. */
@Component({
  selector: 'app-vesk-plus-offer',
  imports: [AlertComponent, ImageComponent, TranslatePipe, VCurrencyPipe],
  template: `
    <vesk-alert class="green-background">
      <h3 class="header-inline">{{ 'Upgrade to VESK+ & Save 20%' | translate }}</h3>
      <p>{{ 'VESK+ lets you save 20% booking per property per year, cancel anytime.' | translate }}</p>
      <p>
        {{ '{price} for job (save 20%)' | translate: { price: price() | vcurrency } }}<br />
        {{ '{price} for 1 year VESK+' | translate: { price: plan().amount | vcurrency } }}
      </p>
      <b>{{ '{price} total today' | translate: { price: price() + plan().amount | vcurrency } }}</b>
      <button type="button" class="action-body-inline" (click)="add.emit()">
        <vesk-image class="no-margin" width="16" src="assets/svg/pricetag-outline.svg" />
        {{ 'Add VESK+' | translate }}
      </button>
      <button type="button" class="action-body-inline" (click)="viewOthers.emit()">
        {{ 'View Other Subscription Types' | translate }}
      </button>
    </vesk-alert>
  `,
  styles: `
    vesk-alert {
      display: grid;
      justify-items: start;
      gap: 10px;
    }
    h3,
    p {
      margin: 0;
    }
    b {
      padding-top: 8px;
      border-top: 1px solid var(--vesk-border-strong);
    }
    button {
      display: flex;
      align-items: center;
      gap: 6px;
    }
  `,
})
export class VeskPlusOfferComponent {
  readonly plan = input.required<SubscriptionPlanType>();
  /** The job's price for subscribers, in cents. */
  readonly price = input.required<number>();
  readonly add = output();
  readonly viewOthers = output();
}
