import { Injectable, inject } from '@angular/core';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { AccountBillingService } from './account-billing-service';

/** "Waive Fee", wherever a cancellation fee is shown. */
@Injectable({ providedIn: 'root' })
export class FeeWaiver {
  private readonly billing = inject(AccountBillingService);
  private readonly panel = inject(RightSidePanelService);

  private readonly running = new Set<number>();

  /** Asks for the waiver and opens the page that says how it went; its button leads to `buttonRoute`. */
  async waiveFee(bookingId: number, buttonRoute: string): Promise<void> {
    // A second press would be refused, and hide that the first one worked.
    if (this.running.has(bookingId)) return;
    this.running.add(bookingId);
    const outcome = await this.billing.requestWaiveFee(bookingId).then<SuccessPageParams, SuccessPageParams>(
      () => ({ header: 'Fee Waived' }),
      () => ({ header: 'Unable to Waive Fee', icon: 'warning' }),
    );
    await this.panel
      .navigateTo('success', {
        ...outcome,
        body: 'You can waive up to 2 cancellation fees every 10 completed cleanings. Must be within 90 days of the fee. Please click "Get Help" on the charge if you have any questions.',
        buttonText: 'Ok',
        buttonRoute,
      })
      .finally(() => this.running.delete(bookingId));
  }
}
