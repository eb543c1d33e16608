import { inject } from '@angular/core';
import type { FirstPage } from '~/auth/shared/auth';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { GiftCodeService } from '~/core/session/gift-code-service';
import { AccountBillingService } from './account-billing-service';
import { PaymentMethodsProvider } from './payment-methods-provider';

/**
 * Turns a gift code into credit once, however often the person presses. After a lost answer, the account's credits
 * show whether the code has arrived. Create it where `inject()` works.
 */
export class GiftRedemption {
  private readonly billing = inject(AccountBillingService);
  private readonly giftCodes = inject(GiftCodeService);
  private readonly queries = inject(QueryClient);
  private readonly paymentMethods = inject(PaymentMethodsProvider);
  private readonly steps = new Steps();

  /** Asks guests to save their account first. If they sign in to another one instead, they continue at `firstPage`. */
  async redeem(gift_code: string, firstPage?: FirstPage): Promise<void> {
    await this.paymentMethods.requireAccount(firstPage);
    let former = Infinity;
    await this.steps.create<unknown>(
      gift_code,
      async () => {
        former = await this.countCredits();
        await this.giftCodes.saveGiftCard({ gift_code });
      },
      async () => (await this.countCredits()) > former || undefined,
    );
  }

  private async countCredits(): Promise<number> {
    const history = await this.queries.fetch(this.billing.billingHistory(), 0);
    return history.filter(({ credit_type }) => credit_type === 'credit').length;
  }
}
