import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { errorMessage, isFinalRefusal } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { AccountBillingService } from './account-billing-service';

/** Waives cancellation fees. */
@Injectable({ providedIn: 'root' })
export class FeeWaiver {
  private readonly billing = inject(AccountBillingService);
  private readonly panel = inject(RightSidePanelService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  private readonly steps = new Steps();
  private readonly running = new Set<number>();

  /** Asks for the waiver, and opens a page with the result. `way` decides where its button leads. */
  async waiveFee(bookingId: number, way: Pick<SuccessPageParams, 'buttonRoute' | 'returnTo'>): Promise<void> {
    // Ignores a second press: it would be refused, and hide the success of the first.
    if (this.running.has(bookingId)) return;
    this.running.add(bookingId);
    try {
      await this.panel.navigateTo('success', {
        ...(await this.request(bookingId)),
        body: 'You can waive up to 2 cancellation fees every 10 completed cleanings. Must be within 90 days of the fee. Please click "Get Help" on the charge if you have any questions.',
        buttonText: 'Ok',
        ...way,
      });
    } catch (error) {
      this.util.showError(errorMessage(error));
    } finally {
      this.running.delete(bookingId);
    }
  }

  private async request(bookingId: number): Promise<SuccessPageParams> {
    try {
      await this.steps.create<unknown>(
        String(bookingId),
        () => this.billing.requestWaiveFee(bookingId),
        () => this.findWaived(bookingId),
      );
      return { header: 'Fee Waived' };
    } catch (error) {
      // The fee may have been waived: the next press finds out.
      if (!isFinalRefusal(error)) throw error;
      return { header: 'Unable to Waive Fee', icon: 'warning' };
    }
  }

  /** Resolves with true if the fee can no longer be waived. */
  private async findWaived(bookingId: number): Promise<true | undefined> {
    const history = await this.queries.fetch(this.billing.billingHistory(), 0);
    const uses = history.flatMap(({ details }) => details);
    return uses.some(({ booking_id }) => booking_id === bookingId) ? undefined : true;
  }
}
