import { Component, afterNextRender, computed, inject, viewChild } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { propertyTitle } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import { BookJobService } from '../../shared/book-job-service';
import { OtherCardComponent } from '../../shared/other-card-component';
import type { ConfirmRequestParams } from './confirm-request-params';
import { type QuoteTimeOption, slotText } from './quotes';

/** Accepts the time that was chosen from the bids. Parameters: `ConfirmRequestParams`. */
@Component({
  selector: 'app-confirm-request-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ImageComponent,
    OtherCardComponent,
    PageComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './confirm-request-page.html',
  styleUrl: '../../services/confirm/confirm-page.scss',
})
export class ConfirmRequestPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly bookJob = inject(BookJobService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly inPanel = inject(IN_PANEL);

  protected readonly values: Partial<ConfirmRequestParams> = this.params.all();
  private readonly properties = query(() => this.client.properties);
  protected readonly property = computed(() =>
    propertyTitle(this.properties.data()?.find(({ id }) => id === this.values.address?.id)),
  );
  protected readonly service = computed(() => serviceTitle(this.values.service ?? ''));
  protected readonly when = computed(() => this.values.slot && slotText(this.values.slot));

  private readonly otherCard = viewChild(OtherCardComponent);

  protected readonly goBack = () =>
    this.panel.leavePage(this.params, {
      backPage: 'job-request-bids',
      values: { bookingId: this.values.bookingId },
    });

  protected readonly confirm = async () => {
    const [{ address, bookingId, slot }, otherCard] = [this.values, this.otherCard()];
    if (!bookingId || !slot) return;
    if (otherCard?.isAsked() && !(await otherCard.save(address?.id ?? 0))) return;
    try {
      await this.accept(bookingId, slot);
    } catch (error) {
      if (await otherCard?.askAfter(error)) return;
      return this.util.showError(errorMessage(error, 'Something went wrong'));
    }
    await this.leaveBids();
  };

  constructor() {
    const pages = inject(ConfirmPages);
    if (!this.values.slot) afterNextRender(() => void pages.showIssueAccessingPage(this.params));
  }

  @Loading()
  private accept(booking_id: number, slot: QuoteTimeOption): Promise<void> {
    const { proId, amount, date, time, instant_booking: isInstant } = slot;
    const instant_booking = isInstant === null ? true : (isInstant ?? null);
    return this.bookJob.acceptBid({ booking_id, homekeeper_id: proId, amount, date, time, instant_booking });
  }

  /** Leaves this page and the list of bids below it. */
  private async leaveBids(): Promise<void> {
    if (!this.inPanel()) {
      await this.panel.replacePage(this.params, 'schedule');
    } else if (this.panel.top()?.params === this.params) {
      this.panel.goBackInLayers(2);
      if (!this.panel.top()) this.panel.closeRightSidePanel();
    }
  }
}
