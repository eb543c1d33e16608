/*
 * Lists what is paid when VESK+ is bought along with a job: the job's price, the plan's price and,
 * if there is one, the account's debt. The two prices come from the page, while the debt is read
 * from the billing service. The amounts stand on separate lines and are not added up here.
 */
import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SubscriptionPlanType } from '~/models/plan-subscription';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { SubscriptionTypePipe } from '../pipes/subscription-type-pipe';

/** Says that VESK+ is bought with the booking. "remove" takes back the page's value `addsVeskPlus`. */
@Component({
  selector: 'app-vesk-plus-line',
  imports: [SubscriptionTypePipe, TranslatePipe, VCurrencyPipe],
  template: `
    <div>*{{ '{price} for job (saving 20%)' | translate: { price: jobPrice() | vcurrency } }}</div>
    <div>
      {{
        '{price} for {plan}'
          | translate: { price: plan().amount | vcurrency, plan: plan().key | subscriptionType }
      }}
      <button type="button" class="action-body-inline" (click)="remove()">{{ 'remove' | translate }}</button>
    </div>
    @if (owed(); as amount) {
      <div>{{ 'Balance: {amount}' | translate: { amount: amount | vcurrency } }}</div>
    }
  `,
  styles:
    ':host { display: block; color: var(--vesk-text-secondary); font-size: 13px; } button { margin-left: 0; }',
})
export class VeskPlusLineComponent {
  private readonly params = inject(PageParams);
  private readonly billing = inject(AccountBillingService);

  readonly plan = input.required<SubscriptionPlanType>();
  /** In cents. */
  readonly jobPrice = input.required<number>();

  /** VESK+ is paid together with the account's debt. */
  private readonly balance = query(() => ({ ...this.billing.balance, age: 0 }));
  /**
   * Debt is a negative balance: -1500 gives 1500. Credit, or a balance that hasn't loaded, gives
   * 0, which is falsy and hides the line in the template.
   */
  protected readonly owed = computed(() => Math.max(0, -(this.balance.data()?.balance ?? 0)));

  protected remove(): void {
    // Changes only the page's value. This component keeps no state of its own about the purchase,
    // so it disappears only when the page stops showing it.
    this.params.set({ addsVeskPlus: false });
  }
}
