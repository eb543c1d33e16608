import { computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { GuestAccountService } from '~/auth/shared/guest-account-service';
import { query } from '~/core/data/query';
import { environment } from '~/core/environment/environment';
import { CustomValidators } from '~/core/forms/custom-validators';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { formatCents } from '~/core/format/v-currency-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { GiftCodeService } from '~/core/session/gift-code-service';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import type { CardFieldComponent } from '~/payments/shared/card-field/card-field-component';
import { type AppliedCode, CodesService } from '~/payments/shared/codes-service';
import { type BookingDraft, takesCodes } from '../../shared/sending/booking-draft';
import { DECLINED_AGAIN, NO_CARD } from '../../shared/sending/booking-failures';
import type { BookingTerms } from '../prices/booking-terms';
import { refuseUnread } from '../prices/price-check';
import {
  type ChargeType,
  type PriceTerms,
  getDisplayPriceForJob,
  getsCoupon,
  jobPrice,
  paymentOptions,
  sameDayPrice,
  sameDaySum,
} from '../prices/price-rules';
import { hasTimesToday, pricedChoiceOf } from '../sending/draft-summary';
import { type Payment, paymentBy } from '../sending/payment-steps';
import { clockAt } from '../times/booking-days';
import { CodeField } from './code-field';

/** What the person has entered, kept among the page's values. Never the card. */
interface Entered {
  chargeType?: ChargeType;
  code?: string;
  contact?: Partial<NonNullable<Payment['contact']>>;
  /** The gift that was turned into credit, in cents. */
  redeemed?: { code: string | undefined; amount: number };
}

const ENTERED = 'checkout';

const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/**
 * How a booking is paid: the person's choices, and the sums that follow from them. `<app-checkout>` shows it to people
 * without a card on file. People with a card can only use a code that they came with. Make it where `inject()` works.
 *
 *     protected readonly checkout = new Checkout(this.terms, () => this.draft());
 *
 *     const payment = await this.checkout.payment();
 *     if (payment) await this.submission.send(draft, { payment });
 */
export class Checkout {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly billing = inject(AccountBillingService);
  private readonly codes = inject(CodesService);
  private readonly guests = inject(GuestAccountService);
  private readonly authModal = inject(AuthModalService);
  private readonly auth = inject(AuthState);
  private readonly viewer = inject(Viewer);

  private readonly entered = computed(() => this.params.get<Entered>(ENTERED) ?? {});
  private readonly settings = query(() => this.client.settings);

  /** Whether to ask for a card. By default, if the account had none when the page opened. Undefined until known. */
  readonly needsCard = linkedSignal<boolean | undefined, boolean | undefined>({
    source: () => this.terms.hasCard(),
    computation: (hasCard, previous) => previous?.value ?? (hasCard === undefined ? undefined : !hasCard),
  });
  /** Set by the view while it shows the card field. */
  cardField?: Pick<CardFieldComponent, 'createToken' | 'isEmpty'>;

  private readonly choice = computed(() => {
    const draft = this.draft();
    return draft && pricedChoiceOf(draft);
  });

  readonly isPlan = computed(() => (this.choice()?.frequency ?? 'once') !== 'once');

  // Codes.
  readonly codeField = new CodeField();
  /** Group managers can't use codes: a gift becomes the account's credit. */
  readonly takesCodes = computed(() => {
    const draft = this.draft();
    return (!draft || takesCodes(draft)) && !this.viewer.isMember();
  });
  private readonly couponQuery = query(() => {
    const [choice, prices] = [this.choice(), this.terms.prices()];
    if (
      !choice ||
      !prices ||
      !this.takesCodes() ||
      !getsCoupon(choice, { ...prices, hasCard: !this.needsCard() })
    )
      return null;
    const fetch = () => this.codes.validateGiftCode(environment.new_client_code, this.viewer.accountId());
    return { key: ['codes', 'new-client'], fetch };
  });
  /** Whether the code for new clients applies by itself. Then there is no field for codes, and no box for the terms. */
  readonly hasCoupon = computed(() => this.couponQuery.pending() || this.couponQuery.data() !== undefined);
  readonly code = computed((): AppliedCode | undefined => {
    const coupon = this.couponQuery.data();
    const applied = coupon ? { code: coupon.code, gift: coupon } : this.codeField.applied();
    return this.takesCodes() && applied?.code !== this.entered().redeemed?.code ? applied : undefined;
  });
  /** Why the person's code was refused. For pages without `<app-checkout>`. */
  readonly codeError = computed(() =>
    this.takesCodes() && this.codeField.isOpen() ? this.codeField.error() : '',
  );
  /** The gift of a partner's offer, redeemed besides any other code. */
  private readonly partnerGift = query(() => {
    const code = this.terms.partner?.code;
    if (!code || code === this.code()?.code || this.entered().redeemed || !this.takesCodes()) return null;
    const fetch = () => this.codes.validateGiftCode(code, this.viewer.accountId());
    return { key: ['codes', 'partner-gift', code], fetch };
  });
  readonly gifts = computed(() =>
    [this.code()?.gift, this.partnerGift.data()].filter((gift) => gift !== undefined),
  );
  /**
   * The debt that is paid with the booking, in cents. The card pays it if VESK+ is bought, otherwise gifts do, before
   * the job.
   */
  private readonly owed = computed(() => {
    const owed = Math.max(0, -(this.balance.data()?.balance ?? 0));
    if (this.terms.added()) return owed;
    // If the price isn't known before the work, no gift is subtracted here.
    return this.choice()?.service.billingType === 'flat_rate' ? Math.min(owed, sumOf(this.gifts())) : 0;
  });
  private readonly giftForJob = computed(() => sumOf(this.gifts()) - (this.terms.added() ? 0 : this.owed()));

  // Sums.
  readonly prices = computed((): PriceTerms | undefined => {
    const prices = this.terms.prices();
    // Leaves out the coupon for new clients: once its code is checked, it is one of the gifts.
    return prices && { ...prices, hasCard: true };
  });
  readonly chargeType = computed(
    () => (this.needsCard() ? this.entered().chargeType : undefined) ?? this.prices()?.chargeType,
  );
  private readonly sums = computed(() => {
    const [choice, prices] = [this.choice(), this.prices()];
    if (!choice || !prices) return undefined;
    const chargeType = this.chargeType();
    // With a card on file, no credit is shown, so the price still subtracts a gift that has become credit.
    const redeemed = this.needsCard() ? undefined : this.entered().redeemed;
    const gift = sumOf(this.gifts()) ? this.giftForJob() : redeemed?.amount;
    const [added, owed] = [this.terms.added(), this.owed()];
    const text = getDisplayPriceForJob(choice, prices, {
      chargeType,
      gift,
      subscription: added && added.amount + owed,
    });
    // Leaves out the balance if the line about VESK+ names it.
    const note = owed && !added ? ` (${translate('Balance: {amount}', { amount: formatCents(owed) })})` : '';
    return {
      price: jobPrice(choice, prices, chargeType),
      text: text + note,
      options: paymentOptions(choice, prices),
      today: sameDayPrice(choice.service, prices, chargeType),
    };
  });
  /** The price of each job in cents, without gifts. */
  readonly price = computed(() => this.sums()?.price ?? 0);
  /** The price as markup, after the gift, and with VESK+ if it is bought. */
  readonly priceText = computed(() => this.sums()?.text ?? '');
  /**
   * Says what a requested job costs if none of the customer's own pros takes it. Contains markup. Leaves out VESK+,
   * which is charged in any case. Empty for a service without a price.
   */
  readonly othersPriceText = computed(() => {
    const [choice, prices, chargeType] = [this.choice(), this.prices(), this.chargeType()];
    if (!choice?.service.price || !prices) return '';
    const price = getDisplayPriceForJob(choice, prices, { chargeType });
    return translate('If somebody other than your own pros takes the job, it costs {price}.', { price });
  });
  /** Group managers only get the account's way to pay, which they can't change. */
  readonly paymentOptions = computed(() =>
    (this.sums()?.options ?? []).filter(
      ({ value }) => !this.viewer.isMember() || value === this.chargeType(),
    ),
  );
  /** The price if a pro takes a time today: empty if unknown, null if no time is today or today costs no more. */
  readonly sameDayPrice = computed(() => {
    const [draft, property] = [this.draft(), this.terms.property()];
    if (!draft || !property || this.terms.isSubstitute(draft.service)) return null;
    return hasTimesToday(draft, clockAt(property.timezone).today) ? (this.sums()?.today ?? '') : null;
  });
  /** How much credit pays the whole booking, in cents. `Infinity` if the price isn't known before the work. */
  readonly fullSum = computed(() => {
    const [choice, prices] = [this.choice(), this.prices()];
    const type = choice?.service.billingType;
    if (!choice || !prices || type === 'hourly' || type === 'price_later') return Infinity;
    const today = this.sameDayPrice() === null ? 0 : sameDaySum(choice.service, prices, this.chargeType());
    return Math.max(this.price(), today) + (this.terms.added()?.amount ?? 0);
  });
  /** Group managers don't see the account's credit. */
  readonly balance = query(() =>
    this.viewer.isMember() || !(this.needsCard() || this.gifts().length || this.terms.added())
      ? null
      : { ...this.billing.balance, age: 0 },
  );

  // The terms, and the contact details of a partner's visitor.
  readonly agrees = signal(true);
  readonly termsError = signal('');
  readonly contact = new FormGroup({
    first_name: text(CustomValidators.validateName),
    last_name: text(CustomValidators.validateName),
    email: text(Validators.required, CustomValidators.validateEmail),
    phone: text(Validators.required),
  });
  readonly contactSubmission = new Submission(this.contact, () =>
    this.auth.isGuest() ? null : this.settings.data()?.profile,
  );

  constructor(
    readonly terms: BookingTerms,
    private readonly draft: () => BookingDraft | undefined,
  ) {
    const { cameWith } = inject(GiftCodeService);
    const waiting = cameWith();
    const partnerCode = terms.partner?.code ?? undefined;
    const { code = waiting ?? partnerCode, contact } = this.entered();
    if (code) this.codeField.fill(code);
    // Hides the code of a partner's link, which people have never seen.
    if (code === partnerCode) this.codeField.isOpen.set(false);
    this.codeField.control.valueChanges.subscribe((code) => this.keep({ code }));
    // Empties the field if the banner above removes the code.
    effect(() => {
      const { control } = this.codeField;
      if (waiting && !cameWith() && control.value === waiting) untracked(() => control.setValue(''));
    });
    if (contact) {
      this.contact.patchValue(contact);
      for (const name of Object.keys(contact)) this.contact.get(name)?.markAsDirty();
    }
    this.contact.valueChanges.subscribe(() => {
      if (this.contact.dirty) this.keep({ contact: this.contactSubmission.changes() });
    });
  }

  chooseChargeType(chargeType: ChargeType): void {
    this.keep({ chargeType });
  }

  /** For `BookingSubmission`. Null if the person has to correct something. Rejects if the card or code check fails. */
  async payment(): Promise<Payment | null> {
    const asksForContact = this.needsCard() && this.terms.partner !== null;
    const isComplete = !asksForContact || this.contactSubmission.check();
    const agrees = this.agrees() || this.hasCoupon();
    this.termsError.set(agrees ? '' : 'You must agree to the terms to continue.');
    if (!isComplete || !agrees) return null;
    if (this.guests.mustSignUpToBook() && !(await this.authModal.signUpToBook(() => '/book-job')))
      return null;

    const codes = await this.codePayment();
    if (!this.needsCard()) return codes;
    if (this.cardField?.isEmpty()) throw new Error(NO_CARD);
    const card = await this.cardField?.createToken().catch(() => undefined);
    if (!card) throw new Error(DECLINED_AGAIN);
    const contact = asksForContact ? trimmed(this.contact.getRawValue()) : undefined;
    return { ...codes, card, contact, chargeType: this.chargeType() };
  }

  /**
   * The code's part of the payment, for pages without `<app-checkout>`. Rejects if the check of the code fails, or if
   * the account owes more than the page says.
   */
  async codePayment(): Promise<Payment> {
    if (this.couponQuery.pending()) await this.couponQuery.refetch();
    if (this.takesCodes() && !this.hasCoupon()) await this.codeField.settle();
    if (this.gifts().length || this.terms.added()) {
      const named = this.owed();
      await this.balance.refetch();
      if (this.owed() > named) await refuseUnread();
    }
    const applied = this.code();
    if (!applied) return {};
    const amount = this.giftForJob();
    return { ...paymentBy(applied), onRedeemed: () => this.redeemed(applied.code, amount) };
  }

  /** From now on, the gift is part of the credit. */
  private redeemed(code: string | undefined, amount: number): void {
    this.keep({ redeemed: { code, amount } });
    this.codeField.control.setValue('');
    void this.balance.refetch();
  }

  private keep(change: Entered): void {
    this.params.set({ [ENTERED]: { ...this.entered(), ...change } });
  }
}

const sumOf = (gifts: readonly { amount: number }[]): number =>
  gifts.reduce((sum, { amount }) => sum + amount, 0);
