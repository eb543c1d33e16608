import { Component, ElementRef, afterRenderEffect, computed, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { CheckoutComponent } from '../../../services/checkout/checkout-component';
import { SellingPointsComponent } from '../../../services/checkout/selling-points-component';
import { VeskPlusLineComponent } from '../../../services/checkout/vesk-plus-line-component';
import { BookChoices } from '../book-choices';
import { BookOrder } from '../book-order';
import { BookTimes } from '../book-times';
import { StepButtonsComponent } from './step-buttons-component';

@Component({
  selector: 'app-confirm-step',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CheckoutComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoaderComponent,
    SellingPointsComponent,
    StepButtonsComponent,
    TranslatePipe,
    VeskPlusLineComponent,
  ],
  templateUrl: './confirm-step-component.html',
  styleUrls: ['./step.scss', './confirm-step-component.scss'],
})
export class ConfirmStepComponent {
  private readonly times = inject(BookTimes);
  protected readonly choices = inject(BookChoices);
  protected readonly order = inject(BookOrder);
  protected readonly checkout = this.order.checkout;
  private readonly error = viewChild<ErrorMessageComponent, ElementRef<HTMLElement>>(ErrorMessageComponent, {
    read: ElementRef,
  });

  protected readonly rows = computed(() => {
    const { propertyName, subcategory, service, serviceLine, pro } = this.choices;
    const serviceIcon = subcategory()?.icon || service()?.image || 'assets/svg/home-outline.svg';
    return [
      { icon: 'assets/svg/location-outline.svg', label: 'Location', text: propertyName() },
      { icon: serviceIcon, label: 'Service', text: serviceLine() },
      { icon: 'assets/svg/calendar-outline.svg', label: 'Date & Time', text: this.times.summary() },
      { icon: 'assets/svg/person-outline.svg', label: 'Pro', text: pro()?.name },
    ].filter(({ text }) => text);
  });

  /** Contains markup, like `todayNote`. */
  protected readonly priceText = computed(() => {
    const price =
      this.order.draft()?.service.billingType === 'price_later'
        ? translate(
            "This type of job is typically priced after. We'll find the best pro and you can discuss pricing with them.",
          )
        : this.checkout.priceText();
    return this.todayNote() ? `${price}*` : price;
  });
  protected readonly todayNote = computed(() => {
    const price = this.checkout.sameDayPrice();
    if (price === null) return '';
    return translate(
      '<b>*Note:</b> You selected times today. If a pro accepts a time today <u>the price will be {price}</u>.',
      { price: price || '+50%' },
    );
  });

  protected readonly buttonTitle = computed(() =>
    this.times.mode() === 'pro_request' || this.times.isRangeSelection() ? 'Request Now' : 'Book Now',
  );
  protected readonly confirm = () => this.order.confirmBooking();

  constructor() {
    // Keeps the reason for a declined card in sight: the new card field, and later the credit, push it away.
    afterRenderEffect(() => {
      this.checkout.balance.pending();
      if (this.checkout.needsCard()) this.error()?.nativeElement.scrollIntoView({ block: 'nearest' });
    });
  }
}
