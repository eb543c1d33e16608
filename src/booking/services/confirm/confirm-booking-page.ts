import { Component, DestroyRef, computed, inject, signal, viewChild } from '@angular/core';
import { SignUpState } from '~/auth/shared/sign-up-state';
import { titleCase } from '~/core/format/title-case';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { AddressPricesService, type AddressTier } from '~/properties/shared/address-prices-service';
import { propertyTitle } from '~/properties/shared/property-names';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { DurationPipe } from '~/ui-kit/layout/pipes/duration-pipe';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { getPriceExperiment } from '../../shared/booking-experiment';
import { OtherCardComponent } from '../../shared/other-card-component';
import { type BookingDraft, proIdsOf } from '../../shared/sending/booking-draft';
import { isDeclined, isRateRaised } from '../../shared/sending/booking-failures';
import { BookingSubmission } from '../../shared/sending/booking-submission';
import { Checkout } from '../checkout/checkout';
import { VeskPlusLineComponent } from '../checkout/vesk-plus-line-component';
import { getSavingsText, jobPrice, offersVeskPlus, todayNote } from '../prices/price-rules';
import { hasTimesToday, pricedChoiceOf, resultOf } from '../sending/draft-summary';
import { clockAt } from '../times/booking-days';
import { VeskPlusOfferComponent } from '../vesk-plus/vesk-plus-offer-component';
import { ConfirmedDraft } from './confirmed-draft';
import { DraftTimesComponent } from './draft-times-component';

/** The last step for people who have a card on file, or who book a private pro. Parameters: `ConfirmBookingParams`. */
@Component({
  selector: 'app-confirm-booking-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    DraftTimesComponent,
    DurationPipe,
    ErrorMessageComponent,
    ForAdminsComponent,
    ImageComponent,
    LoadErrorComponent,
    OtherCardComponent,
    ScrollWrapperComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    VCurrencyPipe,
    VeskPlusLineComponent,
    VeskPlusOfferComponent,
    WrapperComponent,
  ],
  templateUrl: './confirm-booking-page.html',
  styleUrl: './confirm-page.scss',
})
export class ConfirmBookingPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly addressPrices = inject(AddressPricesService);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly signUp = inject(SignUpState);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  private readonly lifetime = inject(DestroyRef);
  private readonly inPanel = inject(IN_PANEL);

  protected readonly confirmed = new ConfirmedDraft();
  protected readonly submission = new BookingSubmission();
  protected readonly draft = this.confirmed.draft;
  protected readonly terms = this.confirmed.terms;
  protected readonly checkout = new Checkout(this.terms, this.draft);

  protected readonly error = signal(this.submission.halfDone());
  private readonly otherCard = viewChild(OtherCardComponent);
  private readonly wasDeclined = signal(false);
  /** Set after a declined card until another is typed, and while a higher price waits for an answer. */
  protected readonly isBlocked = signal(false);
  /** The price that the pro asks for now. */
  protected readonly tier = signal<AddressTier | null>(null);

  protected readonly place = computed(() => propertyTitle(this.terms.property()));

  protected readonly who = computed(() => {
    const draft = this.draft();
    if (draft?.kind === 'pro_request')
      return translate('Sending Request to {name}', { name: draft.pro?.name ?? '' });
    const linked = this.confirmed.values().flowType === 'private' ? this.signUp.getPro() : undefined;
    if (linked && linked.hkId === draft?.pro?.id) {
      return translate('Booking with {name} from {team}', {
        name: titleCase(linked.proName),
        team: titleCase(linked.proTeamName),
      });
    }
    return draft?.pro ? translate('Booking with {name}', { name: draft.pro.name }) : '';
  });

  /** Undefined for a draft without a price, and until prices and property are read. */
  protected readonly money = computed(() => {
    const [draft, prices, property] = [this.draft(), this.terms.prices(), this.terms.property()];
    const choice = draft && pricedChoiceOf(draft);
    if (!choice || !prices || !property) return undefined;
    // Leaves out the code for new clients: only the payment page has it.
    const terms = { ...prices, hasCard: true };
    const isOnce = choice.frequency === 'once';
    const costsMore =
      !this.terms.isSubstitute(draft.service) && hasTimesToday(draft, clockAt(property.timezone).today);
    const tier = this.tier();
    return {
      total: this.checkout.priceText(),
      jobPrice: jobPrice(choice, terms),
      todayNote: costsMore ? todayNote(choice.service, terms) : '',
      subscriberNote: isOnce && terms.subscription ? getSavingsText(choice, terms) : '',
      savesWithPlan: !isOnce && !choice.isPrivate && getPriceExperiment(terms.experiment) !== null,
      offer: offersVeskPlus('confirm', choice, terms) ? this.terms.veskPlus() : undefined,
      subscriberPrice: choice.service.price,
      raisedPrice: tier && jobPrice({ ...choice, service: atTier(choice.service, tier) }, terms),
    };
  });

  protected readonly buttonTitle = computed(() => {
    const kind = this.draft()?.kind;
    if (this.wasDeclined()) return 'Save & Book';
    if (kind !== 'booking') return kind === 'pro_request' ? 'Request Pro' : 'Request Job';
    return this.confirmed.values().isLoggingJob ? 'Add Job' : 'Book Now';
  });

  constructor() {
    // Asks for a card only after a decline: people without one only come here to book a private pro.
    this.checkout.needsCard.set(false);
  }

  protected readonly goBack = () =>
    this.panel.leavePage(this.params, { values: this.confirmed.backValues() });
  protected readonly confirm = async () => {
    const [otherCard, draft] = [this.otherCard(), this.draft()];
    if (otherCard?.isAsked() && draft) {
      // VESK+ is paid by the primary card.
      const isPrimary = this.terms.added() !== undefined;
      if (!(await otherCard.save(draft.addressId, { isPrimary })))
        return this.error.set(this.submission.halfDone());
    }
    await this.send((draft) => draft);
  };

  protected readonly tryAnyPro = () =>
    this.send((draft) =>
      draft.kind === 'booking' ? { ...draft, body: { ...draft.body, hk_rating: 'any_rating' } } : draft,
    );

  protected readonly raisePrice = () =>
    this.send(async (draft) => {
      const tier = this.tier();
      if (!tier) return draft;
      await this.addressPrices.updateAddressTier(draft.addressId, tier.tier_id);
      const raised = { ...draft, service: atTier(draft.service, tier) };
      this.params.set({ draft: raised });
      this.tier.set(null);
      return raised;
    });

  protected addVeskPlus(): void {
    this.params.set({ addsVeskPlus: true });
  }

  protected viewSubscriptions(): void {
    void this.panel.navigateTo('select-subscription', {
      isBookingJob: true,
      nextBookingPage: 'confirm-booking',
    });
  }

  protected onCardInput(problem: string): void {
    this.error.set(problem);
    this.isBlocked.set(false);
  }

  @Loading({ bar: true })
  private async send(prepare: (draft: BookingDraft) => BookingDraft | Promise<BookingDraft>): Promise<void> {
    const [draft, frequency] = [this.draft(), this.confirmed.frequency()];
    if (!draft) return;
    this.error.set('');
    this.isBlocked.set(false);
    try {
      const report = { has_credit_card: this.terms.hasCard() ?? true };
      const { isLoggingJob: isLogged } = this.confirmed.values();
      const payment = this.submission.sent() ? {} : await this.checkout.codePayment();
      const sent = await this.submission.send(await this.confirmed.toSend(await prepare(draft)), {
        payment,
        report,
        isLogged,
      });
      await this.leadOn(resultOf(sent.draft, frequency));
    } catch (error) {
      await this.showFailure(error, draft).catch((failure: unknown) => this.error.set(errorMessage(failure)));
    }
  }

  private async showFailure(error: unknown, draft: BookingDraft): Promise<void> {
    if (await this.otherCard()?.askAfter(error)) {
      this.wasDeclined.set(true);
    } else if (isDeclined(error)) {
      return this.error.set(errorMessage(error));
    } else if (!isRateRaised(error)) {
      return this.error.set(this.submission.explain(error));
    } else if (this.tier()) {
      this.error.set(
        this.viewer.isMember()
          ? 'Unfortunately no other pro is available at this price.'
          : 'Unfortunately no other pro is available at this price. You need to raise your price to book this job.',
      );
    } else {
      const proId = draft.pro?.id ?? (draft.kind === 'booking' ? proIdsOf(draft)[0] : undefined);
      this.tier.set(await this.addressPrices.getAddressTier(draft.addressId, draft.service.key, proId));
    }
    this.isBlocked.set(true);
    if (!this.error()) this.error.set(this.submission.halfDone());
  }

  private async leadOn({ header, body }: { header: string; body: string }): Promise<void> {
    const hasLeft = this.lifetime.destroyed;
    if (!hasLeft && !this.inPanel()) {
      return this.panel.replacePage(this.params, 'success', {
        header,
        body,
        buttonRoute: this.wayToSchedule.path(),
      });
    }
    if (!hasLeft) this.wayToSchedule.closePanel();
    this.util.showSuccess(`${header}\n${body}`);
  }
}

function atTier<Service>(service: Service, { amount }: AddressTier): Service {
  return { ...service, price: amount, payNowPrice: undefined };
}
