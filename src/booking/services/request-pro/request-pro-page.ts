/*
 * Collects a request to one pro and passes it as a draft to the confirm page. The choices flow
 * through `facts` into the heading, the rows and the price, while the answers to the service's
 * questions are kept apart and join them in `submit`. If an earlier request is being replaced, its
 * id also brings its card and its former answers. Sending the form and changing the rates report
 * to the same error signal. `choices` must be created before the fields that read it.
 */
import { Component, DestroyRef, afterNextRender, computed, effect, inject, untracked } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage, isSignedOut } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { failureWith } from '~/core/util/failure-with';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { WayToPros } from '~/pros/shared/way-to-pros';
import { findProRequestCard } from '~/schedule/shared/pro-request/opened-pro-request';
import { ProRequestCardComponent } from '~/schedule/shared/pro-request/pro-request-card-component';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { RunningSummaryComponent, hasSideColumn } from '../../shared/running-summary-component';
import type { BookingDraft } from '../../shared/sending/booking-draft';
import { type ServiceOption, platformKeyOf } from '../../shared/service-option';
import type { ProRequestPayload } from '../booking-payloads';
import { LowPriceComponent } from '../choosing/low-price-component';
import { RateChange } from '../choosing/rate-change';
import { ServiceCardsComponent } from '../choosing/service-cards-component';
import { areValidDays } from '../day-ranges/day-ranges';
import { DayRangesComponent } from '../day-ranges/day-ranges-component';
import { DynamicBookingFormComponent } from '../form/dynamic-booking-form-component';
import { questionsOf } from '../form/form-answers';
import { ServiceAnswers } from '../form/service-answers';
import { frequencyLabel, getDisplayPriceForJob } from '../prices/price-rules';
import { ConfirmPages } from '../sending/confirm-pages';
import { ReviewedBooking } from '../sending/reviewed-booking';
import { ProRequestChoices } from './pro-request-choices';
import { type RequestFacts, detailedRows, serviceHeading, stepRows } from './request-summary';

/** Offers one pro times for a service. The confirm page then sends the request. Values: `RequestProParams`. */
@Component({
  selector: 'app-request-pro-page',
  imports: [
    AlertComponent,
    CardComponent,
    DayRangesComponent,
    DynamicBookingFormComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    LoaderComponent,
    LowPriceComponent,
    ProRequestCardComponent,
    RunningSummaryComponent,
    ScrollWrapperComponent,
    ServiceCardsComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './request-pro-page.html',
  styleUrl: './request-pro-page.scss',
})
export class RequestProPage {
  private readonly params = inject(PageParams);
  private readonly schedule = inject(ScheduleService);
  private readonly rateChange = inject(RateChange);
  private readonly confirmPages = inject(ConfirmPages);
  private readonly wayToPros = inject(WayToPros);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);
  private readonly util = inject(UtilService);
  private readonly life = inject(DestroyRef);
  private readonly reviewed = new ReviewedBooking();

  protected readonly choices = new ProRequestChoices();
  /**
   * Undefined for a new request. Then neither former answers nor cards are fetched.
   */
  private readonly replacedId = this.choices.opened.availabilityRequestId;
  /**
   * Both arguments are functions, so the questions can follow the chosen service.
   */
  protected readonly questions = new ServiceAnswers(
    () => this.choices.service()?.key,
    () => (this.replacedId ? this.schedule.proRequestBookingFormAnswers([this.replacedId]) : null),
  );
  protected readonly hasQuestions = computed(() => questionsOf(this.questions.forms.data()).length > 0);
  /**
   * The group has no controls of its own here, so `submit` checks the days and the answers itself.
   */
  protected readonly form = new Submission(new FormGroup({}));

  private readonly cards = query(() => {
    const addressId = this.choices.addressId();
    return addressId && this.replacedId ? this.schedule.fullCards(addressId) : null;
  });
  /**
   * Zero stands for no replaced request.
   */
  protected readonly jobCard = computed(() => findProRequestCard(this.cards.data(), this.replacedId ?? 0));

  protected readonly isWide = computed(() => this.windowService.isDesktopRes);
  protected readonly hasSideColumn = hasSideColumn();
  /**
   * Asks for the data themselves, so a failed first load doesn't count as loaded.
   */
  protected readonly loaded = computed(() => !!this.choices.services.data() && !!this.choices.terms.prices());
  protected readonly title = computed(() => {
    const pro = this.choices.pro();
    return pro && translate('Request {name}', { name: pro.name });
  });
  protected readonly propertyName = computed(() => {
    const { address_name, address1, address2 } = this.choices.terms.property() ?? {};
    return `@${address_name || [address1, address2].filter(Boolean).join(' ')}`;
  });
  protected readonly error = computed(() => {
    // The form's own error comes first, then a failure of the cards, then one of the rates.
    const failure = this.cards.error() ?? this.choices.rates.error();
    return this.form.error() || (failure ? errorMessage(failure) : '');
  });

  private readonly facts = computed((): RequestFacts => {
    const { service, frequency, days, terms } = this.choices;
    const [chosen, often, prices] = [service(), frequency(), terms.prices()];
    // Price and days stay empty until service, frequency and prices are all known. The service is
    // passed on regardless, so the heading can name it early.
    if (!chosen || !often || !prices)
      return { service: chosen, frequencyName: undefined, price: '', days: [] };
    const choice = { service: chosen, frequency: often, isPrivate: this.choices.rules().isPrivate };
    const price = getDisplayPriceForJob(choice, prices);
    return { service: chosen, frequencyName: frequencyLabel(choice, prices), price, days: days() };
  });
  protected readonly heading = computed(() => serviceHeading(this.facts()));
  protected readonly rows = computed(() => (this.isWide() ? detailedRows : stepRows)(this.facts()));
  /**
   * A service without a price, or with a price of zero, shows nothing here, even if a display
   * price was worked out.
   */
  protected readonly price = computed(() => (this.facts().service?.price ? this.facts().price : ''));
  /**
   * Only asks whether the questions are known. Whether the answers are valid is checked on submit.
   */
  protected readonly canReview = computed(() => this.choices.days().length > 0 && this.questions.isKnown());

  /** The chosen card shows the price of the summary, and the others that of a single job. */
  protected readonly priceOf = (service: ServiceOption): string => {
    const prices = this.choices.terms.prices();
    // Compares by identity, so the chosen card must be the very object that `service` returns.
    // Before a frequency is chosen, that card shows the price of a single job, too.
    const frequency = (service === this.choices.service() && this.choices.frequency()) || 'once';
    const isPrivate = this.choices.rules().isPrivate;
    return prices ? getDisplayPriceForJob({ service, frequency, isPrivate }, prices) : '';
  };

  /**
   * Checks the choices, builds the draft, makes sure that nothing has been booked meanwhile, and
   * only then opens the confirm page. The choices are read before the first wait, so the draft
   * can't mix older and newer ones.
   */
  protected readonly submit = this.form.action(async () => {
    const { choices } = this;
    const [addressId, pro, service] = [choices.addressId(), choices.pro(), choices.service()];
    const [frequency, days] = [choices.frequency(), choices.days()];
    if (!addressId || !pro || !service || !frequency) return;
    // Invalid days or answers end the attempt without an error text from here.
    if (!areValidDays(choices.rules(), days) || !this.questions.isValid()) return;
    if (!days.length) throw new Error('Please select a time.');
    // Without questions, the spread adds nothing and the body has no `booking_form` key at all.
    const body: ProRequestPayload = {
      address_id: addressId,
      homekeeper_id: pro.id,
      service_type_key: service.key,
      frequency,
      request_time_blocks: days,
      ...(this.hasQuestions() && { booking_form: this.questions.toSend() }),
    };
    const { bookingType, addsVeskPlus } = choices.values();
    // A replaced request takes precedence over a job or plan that is to move.
    const replaces = this.replacedId ? { proRequestId: this.replacedId } : choices.opened.replaces;
    const draft: BookingDraft = { kind: 'pro_request', body, addressId, service, pro, bookingType, replaces };
    if (await this.reviewed.showIfBooked()) return;
    // The person may have left during the check above. Opening the confirm page then would pull
    // them away from where they went.
    if (!this.life.destroyed) await this.confirmPages.open({ draft, addsVeskPlus, ...this.reviewed.share() });
  });

  protected readonly changeServiceRates = pressAction(async () => {
    const [addressId, service] = [this.choices.addressId(), this.choices.service()];
    const price = this.choices.dearerOffer()?.prices?.lowestPossibleBasePrice;
    if (!addressId || !service) return;
    await this.rateChange.changeServiceRates(addressId, platformKeyOf(service.key), price);
    // Selecting the same service again clears its frequency and days, so they have to be chosen
    // anew after the change. If the change fails, this isn't reached and the choices stay.
    this.choices.selectService(service.key);
  }, this.form.error);

  /**
   * In a wide window without a side column, only the panel is closed. In all other cases the page
   * itself is left.
   */
  protected readonly afterCancel = () =>
    this.isWide() && !this.hasSideColumn()
      ? this.panel.closeRightSidePanel()
      : this.panel.leavePage(this.params);

  constructor() {
    // Ignores a failure: "Review Request" checks again.
    afterNextRender(() => void this.reviewed.showIfBooked().catch(() => undefined));
    // Without an id the pro's detail is never fetched, so the page would wait for services without
    // end.
    if (!this.choices.proId)
      afterNextRender(() => void this.confirmPages.showIssueAccessingPage(this.params));
    // Waits until a failure is final: one that is being fetched again may still recover, and a
    // signed-out person gets no message from here.
    const loading = effect(() => {
      const failure = this.choices.load.error();
      if (!failure || this.choices.load.fetching() || isSignedOut(failure)) return;
      // Stops the effect first, so the message and the leaving happen only once.
      loading.destroy();
      // Keeps signals that are read in these calls from becoming dependencies of the effect.
      untracked(() => {
        this.util.showError(failureWith('Error loading request, please try again. {message}', failure));
        void this.panel.leavePage(this.params);
      });
    });
  }

  protected goToMyPros(): void {
    void this.wayToPros.open();
  }
}
