/*
 * Shows a `Checkout` and turns its sums into sentences; the prices, credit and codes themselves
 * are worked out there. The texts are computed signals, so they follow each change of the draft,
 * the balance or the way to pay. In the other direction, the card field found in the view is
 * handed to the checkout, whose `payment()` makes the card's token with it. For a new card, that
 * field must therefore still be on the page when `payment()` runs.
 */
import {
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { NameFieldsComponent } from '~/account/shared/name-fields-component';
import { environment } from '~/core/environment/environment';
import { formatCents } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { CardFieldComponent } from '~/payments/shared/card-field/card-field-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { FormDirective } from '~/core/forms/form-directive';
import type { ChargeType } from '../prices/price-rules';
import type { Checkout } from './checkout';

/**
 * Takes a first card and what belongs to it: credit, the way to pay, a code, the terms, and the contact details of a
 * partner's visitor. The page shows the card's `problem` and `checkout.termsError()` above its own button.
 *
 *     <vesk-card><app-checkout [checkout]="checkout" (problem)="error.set($event)" /></vesk-card>
 */
@Component({
  selector: 'app-checkout',
  imports: [
    CardFieldComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    InputInternationalPhoneComponent,
    LoadErrorComponent,
    NameFieldsComponent,
    RadioButtonComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './checkout-component.html',
  styleUrl: './checkout-component.scss',
})
export class CheckoutComponent {
  private readonly util = inject(UtilService);

  readonly checkout = input.required<Checkout>();
  /** For the last of several steps: says less about credit and codes. */
  readonly inStep = input(false, { transform: booleanAttribute });
  /** What is wrong with the card, as the person types. Empty once nothing is. */
  readonly problem = output<string>();

  private readonly cardField = viewChild(CardFieldComponent);
  /**
   * Follows `checkout.chargeType()` through the first effect in the constructor. Null means that
   * the checkout knows no way to pay yet.
   */
  protected readonly chargeType = new FormControl<ChargeType | null>(null);
  protected readonly termsUrl = environment.terms_url;

  /**
   * Empty without credit. With 3000 cents, a booking of 5000 gets the sentence that the credit
   * will be used, and one of 3000 gets the sentence that it is enough.
   */
  protected readonly creditText = computed(() => {
    // A balance that hasn't loaded, or that the checkout doesn't ask for, counts as 0, so nothing
    // is said about it.
    const { balance = 0, balance_details = [] } = this.checkout().balance.data() ?? {};
    if (balance <= 0) return '';
    const employer = this.inStep() ? undefined : balance_details[0]?.transferred_from?.account_name;
    const values = { credit: formatCents(balance), employer: employer ?? '' };
    // For work whose price isn't known beforehand, `fullSum()` is `Infinity`. Any credit is then
    // less, and the text can't promise that it covers the job.
    if (balance < this.checkout().fullSum()) {
      return employer
        ? translate(
            'You have {credit} in credit from {employer} that will automatically be used for this job.',
            values,
          )
        : translate('You have {credit} in credit that will automatically be used for this job.', values);
    }
    const enough = employer
      ? translate('You have {credit} in credit from {employer}, enough to pay for this job in full.', values)
      : translate('You have {credit} in credit, enough to pay for this job in full.', values);
    // Promises no free plan: its card is charged once the credit is used up.
    if (this.checkout().isPlan()) return enough;
    return `${enough} ${translate('We still require a card on file but you will not be charged.')}`;
  });

  /**
   * Tells three results of `sameDayPrice()` apart: null gives no note, a price is named, and an
   * empty string, for a price that isn't known, gives the general sentence about +50%. The check
   * for null has to come first, because both null and the empty string are falsy.
   */
  protected readonly todayNote = computed(() => {
    const price = this.checkout().sameDayPrice();
    if (price === null) return '';
    return price
      ? translate(
          '<b>*Note:</b> You selected times today. If a Pro accepts a time today the job price will be {price}.',
          { price },
        )
      : translate(
          '<b>*Note:</b> You selected times today. If a Pro accepts a time today <u>the price will be +50%</u>.',
        );
  });

  constructor() {
    effect(() => this.chargeType.setValue(this.checkout().chargeType() ?? null));
    // Runs again when the view gains or loses the card field, or when the page passes another
    // checkout. The cleanup uses the `checkout` captured by its own run, so the old object lets go
    // of the field, not the new one. Without it, `payment()` could ask a field that is gone for a
    // token.
    effect((onCleanup) => {
      const checkout = this.checkout();
      checkout.cardField = this.cardField();
      onCleanup(() => (checkout.cardField = undefined));
    });
  }

  protected openTerms(): void {
    void this.util.openUrl(this.termsUrl);
  }
}
