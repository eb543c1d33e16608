import { Component, computed, inject, signal } from '@angular/core';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { Loading } from '~/core/loading/loading';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { DurationPipe } from '~/ui-kit/layout/pipes/duration-pipe';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { BookingSubmission } from '../../shared/sending/booking-submission';
import { categoryKeyOf } from '../../shared/service-option';
import { Checkout } from '../checkout/checkout';
import { CheckoutComponent } from '../checkout/checkout-component';
import { SellingPointsComponent } from '../checkout/selling-points-component';
import { VeskPlusLineComponent } from '../checkout/vesk-plus-line-component';
import { ConfirmPages } from '../sending/confirm-pages';
import { ConfirmedDraft } from './confirmed-draft';
import { DraftTimesComponent } from './draft-times-component';
import { WhatsIncludedComponent } from './whats-included-component';

/** The last step for people without a card on file. Parameters: `ConfirmBookingParams`. */
@Component({
  selector: 'app-confirm-booking-payment-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CheckoutComponent,
    DraftTimesComponent,
    DurationPipe,
    ErrorMessageComponent,
    ImageComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    SellingPointsComponent,
    TopNavComponent,
    TranslatePipe,
    VCurrencyPipe,
    VeskPlusLineComponent,
    WhatsIncludedComponent,
    WrapperComponent,
  ],
  templateUrl: './confirm-booking-payment-page.html',
  styleUrl: './confirm-page.scss',
})
export class ConfirmBookingPaymentPage {
  private readonly params = inject(PageParams);
  private readonly pages = inject(ConfirmPages);

  protected readonly confirmed = new ConfirmedDraft();
  protected readonly draft = this.confirmed.draft;
  protected readonly terms = this.confirmed.terms;
  protected readonly category = computed(() => categoryKeyOf(this.draft()?.service.key ?? ''));
  protected readonly isCleaning = computed(() => this.category() === 'regular_cleaning');
  protected readonly checkout = new Checkout(this.terms, this.draft);
  private readonly submission = new BookingSubmission();

  protected readonly error = signal(this.submission.halfDone());
  protected readonly confirm = () => this.confirmBooking();

  constructor() {
    // Asks for a card even after a return to the page: the card on file may be one that was declined here.
    this.checkout.needsCard.set(true);
  }

  @Loading({ bar: true })
  private async confirmBooking(): Promise<void> {
    const draft = this.draft();
    if (!draft) return;
    this.error.set('');
    try {
      const payment = this.submission.sent() ? {} : await this.checkout.payment();
      if (!payment) return;
      const report = { has_credit_card: false };
      const sent = await this.submission.send(await this.confirmed.toSend(draft), { payment, report });
      await this.pages.leadOnAfterCheckout(this.params, sent.draft);
    } catch (error) {
      this.error.set(this.submission.explain(error));
    }
  }
}
