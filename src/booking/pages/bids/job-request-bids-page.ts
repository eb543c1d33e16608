import { Component, afterNextRender, computed, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { environment } from '~/core/environment/environment';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { VCurrencyPipe, formatCents } from '~/core/format/v-currency-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ChipChoiceComponent } from '../../services/choosing/chip-choice-component';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import { BookingService } from '../../shared/booking-service';
import { RunningSummaryComponent, hasSideColumn } from '../../shared/running-summary-component';
import { pageOnSite } from '../outside-addresses';
import type { ConfirmRequestParams } from './confirm-request-params';
import { parseQuote, slotText } from './quotes';

/** Shows what pros offer for a job request, to choose one time. Parameter: `bookingId`. */
@Component({
  selector: 'app-job-request-bids-page',
  imports: [
    CardComponent,
    ChipChoiceComponent,
    ErrorMessageComponent,
    ParseDateTimePipe,
    PlaceholderCardsComponent,
    RunningSummaryComponent,
    ScrollWrapperComponent,
    TopNavComponent,
    VCurrencyPipe,
    WrapperComponent,
  ],
  templateUrl: './job-request-bids-page.html',
  styleUrls: ['../small-page.scss', './job-request-bids-page.scss'],
})
export class JobRequestBidsPage {
  protected readonly params = inject(PageParams);
  protected readonly util = inject(UtilService);
  private readonly bookings = inject(BookingService);
  private readonly schedule = inject(ScheduleService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly inPanel = inject(IN_PANEL);
  protected readonly wide = hasSideColumn();

  private readonly bookingId = this.params.get<number>('bookingId');
  private readonly booking = query(() => (this.bookingId ? this.schedule.booking(this.bookingId) : null));
  private readonly bids = query(() =>
    this.bookingId ? { ...this.bookings.homekeeperBids(this.bookingId), age: 0 } : null,
  );
  protected readonly load = together(this.booking, this.bids);

  protected readonly quotes = computed(() =>
    (this.bids.data() ?? [])
      .map(parseQuote)
      .map((quote) => ({ ...quote, website: pageOnSite(environment.web_site, quote.websiteSuffix) })),
  );
  protected readonly slot = computed(() =>
    this.quotes()
      .flatMap(({ dates }) => dates.flatMap(({ times }) => times))
      .find(({ value }) => value === this.params.get('time')),
  );
  protected readonly rows = computed(() => {
    const slot = this.slot();
    return [
      { text: serviceTitle(this.booking.data()?.service_type_details.name ?? '') },
      { text: slot ? slotText(slot) : translate('Select Time') },
    ];
  });
  /** Null while no time with a price is chosen. */
  protected readonly price = computed(() => {
    const amount = this.slot()?.amount;
    return amount && this.booking.data() ? formatCents(amount) : null;
  });

  protected readonly review = async () => {
    const [details, slot] = [this.booking.data(), this.slot()];
    if (!details || !slot) return;
    const values = {
      address: { id: details.booking.address_id },
      bookingId: details.booking.id,
      service: details.service_type_details.name,
      slot,
    } satisfies ConfirmRequestParams;
    if (this.inPanel()) await this.panel.navigateTo('confirm-request', values);
    else await this.navCtrl.navigateForward('confirm-request', values);
  };

  constructor() {
    const pages = inject(ConfirmPages);
    if (!this.bookingId) afterNextRender(() => void pages.showIssueAccessingPage(this.params));
    const hasNoBids = computed(
      () => this.bids.data() !== undefined && !this.bids.fetching() && !this.quotes().length,
    );
    // Closes the page after a bid was accepted: "back" may have reopened it.
    const isBooked = computed(
      () => this.booking.data()?.assignment_status === 'assigned' && !this.booking.fetching(),
    );
    const leaving = effect(() => {
      if (!hasNoBids() && !isBooked()) return;
      leaving.destroy();
      untracked(() => {
        if (hasNoBids()) this.util.showError('No homekeeper bids found');
        void this.panel.leavePage(this.params);
      });
    });
  }
}
