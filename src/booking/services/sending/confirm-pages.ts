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
  /** The person wants VESK+ with it. "Go Back" hands this value back as they have left it. */
  addsVeskPlus?: boolean;
  /** The pro is the one whose link the person signed up by: their team is named too. */
  flowType?: string;
  /** Records a job of a private pro instead of booking one. */
  isLoggingJob?: boolean;
  /** A job request may go to the account's own pros, at their prices: no total is shown. */
  hasPrivatePros?: boolean;
}

/** Where a choosing page leads. */
@Injectable({ providedIn: 'root' })
export class ConfirmPages {
  private readonly client = inject(ClientService);
  private readonly cards = inject(CardService);
  private readonly panel = inject(RightSidePanelService);
  private readonly viewer = inject(Viewer);
  private readonly navCtrl = inject(CustomNavController);
  private readonly wayToSchedule = inject(WayToSchedule);

  /** Opens the page that takes a card where one is needed and missing, else the plain one. Rejects when that is not known. */
  async open(values: ConfirmBookingParams): Promise<void> {
    await this.panel.navigateTo(await this.pathFor(values), { ...values });
  }

  /** The same as a full page, on every width: no filled form stays below it. */
  async openFullPage(values: ConfirmBookingParams): Promise<void> {
    await this.navCtrl.navigateForward(await this.pathFor(values), { ...values });
  }

  /** For what is paid for already, or goes to the account's own pro: it asks for no card. */
  openPlain(values: ConfirmBookingParams): Promise<void> {
    return this.panel.navigateTo('confirm-booking', { ...values });
  }

  /** After the booking for which a first card was entered: how the pro gets in is asked next. Members see the schedule. */
  async leadOnAfterCheckout(page: PageParams, { addressId, kind }: BookingDraft): Promise<void> {
    if (this.viewer.isMember()) return this.wayToSchedule.open();
    const values = { addressId, isNormalBookingFlow: true, isJobRequest: kind !== 'booking' };
    // In the panel the pages on which the booking was chosen go too.
    if (this.panel.isOpen()) {
      const isAtTask = this.wayToSchedule.returnToTask();
      await this.panel.navigateTo('property-options', values, { only: !isAtTask });
    } else await this.panel.replacePage(page, 'property-options', values);
  }

  /** In the place of a booking page that lacks what it is about. People without a property add one, and go on from there. */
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
