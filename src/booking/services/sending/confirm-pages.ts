import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import type { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { CardService } from '~/payments/shared/card-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import type { BookingDraft } from '../../shared/sending/booking-draft';
import type { SharedSubmission } from '../../shared/sending/booking-submission';

/** What both confirm pages are opened with. Times, frequency, price and the note for today follow from the draft. */
export interface ConfirmBookingParams extends SharedSubmission {
  draft: BookingDraft;
  /** Whether the person buys VESK+ with the booking. "Go Back" returns this value as they have left it. */
  addsVeskPlus?: boolean;
  /** "private" if the person signed up through this pro's link. The page then names the pro's team, too. */
  flowType?: string;
  /** Whether a job of a private pro is logged instead of booked. */
  isLoggingJob?: boolean;
  /** Whether a job request may go to private pros, at their own prices. Then the price is only that of other pros. */
  hasPrivatePros?: boolean;
}

/** Opens the page that follows once a booking is put together. */
@Injectable({ providedIn: 'root' })
export class ConfirmPages {
  private readonly client = inject(ClientService);
  private readonly cards = inject(CardService);
  private readonly panel = inject(RightSidePanelService);
  private readonly viewer = inject(Viewer);
  private readonly navCtrl = inject(CustomNavController);
  private readonly wayToSchedule = inject(WayToSchedule);

  /** Opens the confirm page, or the payment page if a needed card is missing. Rejects if the cards can't be read. */
  async open(values: ConfirmBookingParams): Promise<void> {
    await this.panel.navigateTo(await this.pathFor(values), { ...values });
  }

  /** Like `open`, but always as a full page, so that no filled-in form stays below it. */
  async openFullPage(values: ConfirmBookingParams): Promise<void> {
    await this.navCtrl.navigateForward(await this.pathFor(values), { ...values });
  }

  /** Opens the page without a card field, for work that is already paid or that a private pro does. */
  openPlain(values: ConfirmBookingParams): Promise<void> {
    return this.panel.navigateTo('confirm-booking', { ...values });
  }

  /** After a booking with a first card, asks how the pro gets in. Group managers see the schedule. */
  async leadOnAfterCheckout(page: PageParams, { addressId, kind }: BookingDraft): Promise<void> {
    if (this.viewer.isMember()) return this.wayToSchedule.open();
    const values = { addressId, isNormalBookingFlow: true, isJobRequest: kind !== 'booking' };
    // In the panel, also closes the pages on which the booking was put together.
    if (this.panel.isOpen()) {
      const isAtTask = this.wayToSchedule.returnToTask();
      await this.panel.navigateTo('property-options', values, { only: !isAtTask });
    } else await this.panel.replacePage(page, 'property-options', values);
  }

  /** Replaces a booking page whose subject is missing. People without a property add one, and then go on booking. */
  async showIssueAccessingPage(page: PageParams): Promise<void> {
    const hasProperty = await this.client.getAddresses().then(
      ({ length }) => length > 0,
      () => true,
    );
    if (!hasProperty) return this.panel.replacePage(page, 'add-property', { booking: page.all() });
    return this.panel.replacePage(page, 'success', {
      icon: 'alert-circle-outline',
      header: 'Issue Accessing Page',
      body: 'Please try again from your Schedule and the issue should be resolved.  Thanks for your patience.',
      buttonText: 'Go to Schedule',
      buttonRoute: this.wayToSchedule.path(),
    } satisfies SuccessPageParams);
  }

  private async pathFor({ draft }: ConfirmBookingParams): Promise<string> {
    const needsCard = !draft.pro?.private && !(await this.cards.hasValidCard());
    return needsCard ? 'confirm-booking-payment' : 'confirm-booking';
  }
}
