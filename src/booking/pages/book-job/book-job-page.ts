import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  afterNextRender,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { FormGroup } from '@angular/forms';
import { SignUpState } from '~/auth/shared/sign-up-state';
import { query } from '~/core/data/query';
import { LoggerService } from '~/core/events/logger-service';
import { titleCase } from '~/core/format/title-case';
import { controlOf } from '~/core/forms/control-of';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { isNotFound } from '~/core/http/api-error';
import { ModalService } from '~/core/modal/modal-service';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { propertyTitle } from '~/properties/shared/property-names';
import { ProSearchService } from '~/pros/shared/pro-search-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { RunningSummaryComponent, hasSideColumn } from '../../shared/running-summary-component';
import { ServiceCardsComponent } from '../../services/choosing/service-cards-component';
import { type TimeOption, daysAfter } from '../../services/choosing/time-days';
import { DynamicBookingFormComponent } from '../../services/form/dynamic-booking-form-component';
import { questionsOf } from '../../services/form/form-answers';
import type { Frequency } from '../../services/frequencies';
import type { MoreTimesParams, MoreTimesResult } from '../../services/more-times/more-times-params';
import { getDisplayPriceForJob, getsCoupon, offersVeskPlus } from '../../services/prices/price-rules';
import { choiceValue } from '../../services/pro-choice';
import { ConfirmPages } from '../../services/sending/confirm-pages';
import { movedText } from '../../services/sending/draft-summary';
import type { ServiceOption } from '../../shared/service-option';
import type { SubscriptionAnswer } from '../../services/vesk-plus/subscription-modal-component';
import { formatDateForAPI } from '../../services/times/booking-days';
import { VeskPlusOfferComponent } from '../../services/vesk-plus/vesk-plus-offer-component';
import { BookJobChoices } from './book-job-choices';
import { BookJobReports } from './book-job-reports';
import { BookJobSummary } from './book-job-summary';
import { BookJobTimesComponent } from './book-job-times-component';
import { ReviewedBooking } from '../../services/sending/reviewed-booking';

/** Books or moves a job or plan on one screen, with pro, service, frequency and time. Parameters: `BookJobValues`. */
@Component({
  selector: 'app-book-job-page',
  imports: [
    AlertComponent,
    BookJobTimesComponent,
    ButtonComponent,
    CardComponent,
    DynamicBookingFormComponent,
    ErrorMessageComponent,
    FilterComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    LoaderComponent,
    NgTemplateOutlet,
    RunningSummaryComponent,
    ScrollWrapperComponent,
    ServiceCardsComponent,
    TopNavComponent,
    TranslatePipe,
    VeskPlusOfferComponent,
    WrapperComponent,
  ],
  templateUrl: './book-job-page.html',
  styleUrl: './book-job-page.scss',
})
export class BookJobPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly modals = inject(ModalService);
  private readonly confirmPages = inject(ConfirmPages);
  private readonly proSearch = inject(ProSearchService);
  private readonly signUp = inject(SignUpState);
  private readonly logger = inject(LoggerService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly lifetime = inject(DestroyRef);

  protected readonly choices = new BookJobChoices();
  protected readonly summary = new BookJobSummary(this.choices);
  protected readonly terms = this.choices.terms;
  protected readonly questions = this.choices.questions;
  protected readonly hasSideColumn = hasSideColumn();
  private readonly reviewed = new ReviewedBooking();

  protected readonly isLoaded = computed(() => !!this.terms.prices() && !!this.choices.pro());
  protected readonly form = new Submission(new FormGroup({}));
  /** Whether to ask for further times, if any are missing, once the free times have loaded. */
  private readonly asksForMoreTimes = signal(false);

  protected readonly proItems = computed(() => {
    const [pros, pro] = [this.choices.pros(), this.choices.pro()];
    const listed = !pro || pros.includes(pro) ? pros : [pro, ...pros];
    return listed.map((choice) => ({
      value: choiceValue(choice),
      viewValue: choice.name,
      isName: choice.kind === 'pro',
    }));
  });
  protected readonly proField = controlOf(() => {
    const pro = this.choices.pro();
    return pro && choiceValue(pro);
  });
  /** Whether the person books the pro whose link they followed. False if that pro can't be booked at the property. */
  protected readonly isWithLinkedPro = computed(() => {
    const { flowType, hkId } = this.choices.values();
    return flowType === 'private' && !!hkId && this.choices.namedPro()?.id === hkId;
  });

  private readonly findNewPros = query(() =>
    this.choices.isCleaning() ? this.proSearch.waterfallSettings : null,
  );
  protected readonly refusesNewPros = computed(
    () => this.findNewPros.data()?.key === 'never_use_vesk' && !this.choices.namedPro(),
  );
  protected readonly hasNamedPros = computed(() => this.choices.options().some(({ kind }) => kind === 'pro'));

  protected readonly place = computed(() => {
    const property = propertyTitle(this.terms.property());
    const pro = this.isWithLinkedPro() ? this.signUp.getPro() : undefined;
    if (!pro) return translate('For {property}', { property });
    const names = { name: titleCase(pro.proName), team: titleCase(pro.proTeamName) };
    return translate('For {property} with {name} from {team}', { property, ...names });
  });

  protected readonly movedText = computed(() => {
    const start = this.choices.moved.start();
    return start && movedText(start);
  });

  protected readonly rareFrequencies = computed((): Frequency[] =>
    this.choices.isPrivate() ? ['every_day'] : ['every_day', 'thrice_a_week', 'twice_a_week'],
  );
  protected readonly priceOf = (service: ServiceOption) => {
    const [choice, terms] = [this.choices.priced(), this.terms.prices()];
    const priced = { service, frequency: choice?.frequency ?? null, isPrivate: this.choices.isPrivate() };
    return terms ? getDisplayPriceForJob(priced, terms) : '';
  };
  protected readonly banner = computed(() => {
    const [choice, terms] = [this.choices.priced(), this.terms.prices()];
    const isCoupon = choice && terms && !terms.subscription && getsCoupon(choice, terms);
    return isCoupon ? translate('Coupon: checkout today to save $10!') : this.summary.savings();
  });
  protected readonly inlineOffer = computed(() => this.veskPlusOffer('inline'));

  protected readonly hasQuestions = computed(() => questionsOf(this.questions.forms.data()).length > 0);
  protected readonly hasBookingFormError = computed(
    () => this.form.submitted() && this.hasQuestions() && !this.questions.isValid(),
  );
  protected readonly canReview = computed(() => !!this.choices.draft() && !this.refusesNewPros());

  protected readonly turnOnVeskFindNewPros = () =>
    this.proSearch.updateWaterfallSettings({ key: 'substitutes_on' });
  protected readonly goToAddPro = () =>
    this.panel.navigateTo('add-pro', { categoryId: CLEANING_CATEGORY_ID });

  protected readonly confirmBooking = async () => {
    const draft = this.choices.draft();
    this.form.check();
    if (!draft || this.hasBookingFormError()) return;
    try {
      if (await this.reviewed.showIfBooked()) return;
      if (this.lifetime.destroyed) return;
      const { flowType, isLoggingJob } = this.choices.values();
      const values = {
        draft,
        flowType,
        isLoggingJob,
        addsVeskPlus: !!this.terms.added(),
        ...this.reviewed.share(),
      };
      await (this.inPanel() ? this.confirmPages.open(values) : this.confirmPages.openFullPage(values));
    } catch (error) {
      this.logger.error(error, 'confirm-booking-redirect');
      throw error;
    }
  };

  constructor() {
    new BookJobReports(this.choices, this.isLoaded);
    // Ignores a failure: "Review Booking" checks again.
    afterNextRender(() => void this.reviewed.showIfBooked().catch(() => undefined));
    effect(() => {
      if (!this.choices.lacksSubject() && !isNotFound(this.choices.start.error())) return;
      untracked(() => void this.confirmPages.showIssueAccessingPage(this.params));
    });
    effect(() => {
      if (this.choices.times.load.data()) untracked(() => this.selectProvidedTimeIfAvailable());
    });
    effect(() => {
      if (!this.asksForMoreTimes() || !this.choices.times.load.data()) return;
      untracked(() => {
        this.asksForMoreTimes.set(false);
        const [first] = this.choices.times.chosen();
        if (first && !this.choices.times.isComplete()) void this.askForMoreTimes(first);
      });
    });
  }

  protected selectFrequency(frequency: Frequency): void {
    this.choices.set({ frequency });
    this.asksForMoreTimes.set(true);
    if (this.veskPlusOffer('popup')) void this.offerSubscription();
  }

  protected selectTime(time: TimeOption): void {
    this.choices.set({ times: [time.value] });
    if (this.choices.times.needed() > 1) void this.askForMoreTimes(time);
  }

  protected goToViewSubscriptions(): void {
    void this.panel.navigateTo('select-subscription', { isBookingJob: true, nextBookingPage: 'book-job' });
  }

  /**
   * Chooses the time pressed on the schedule. If no day is given, takes the first with this time. Keeps a chosen time.
   */
  private selectProvidedTimeIfAvailable(): void {
    const { times, values } = this.choices;
    if (times.chosen().length || (times.isPrivate() && values().times?.length)) return;
    const label = values().providedStartTime?.toLowerCase();
    const wantedDay = formatDateForAPI(values().providedStartDate);
    const time = times
      .days()
      .flatMap((day) => (wantedDay && day.date !== wantedDay ? [] : day.times))
      .find(({ viewValue }) => viewValue === label);
    if (!time) return;
    this.choices.set({ times: [time.value] });
    this.asksForMoreTimes.set(true);
  }

  private async askForMoreTimes(first: TimeOption): Promise<void> {
    const take = (result?: MoreTimesResult) => {
      if (!result?.completed) return;
      this.choices.set({ times: [first, ...result.timesSelected].map(({ value }) => value) });
    };
    const params = {
      firstTime: first,
      thriceAWeek: this.choices.frequency() === 'thrice_a_week',
      dateTimes: daysAfter(this.choices.times.days(), first),
      frequencyLabel: this.summary.serviceAndFrequency(),
      price: this.summary.price(),
      report: take,
    } satisfies MoreTimesParams;
    const modal = import('../../services/more-times/more-times-modal-component').then(
      (m) => m.MoreTimesModalComponent,
    );
    take(
      await this.modals.open<MoreTimesResult>(modal, {
        label: 'Select Times',
        params,
        narrow: 'page',
        width: '420px',
      }),
    );
  }

  private veskPlusOffer(place: 'inline' | 'popup') {
    const [choice, terms] = [this.choices.priced(), this.terms.prices()];
    const isOffered =
      choice && terms && !this.choices.hidesFrequency() && offersVeskPlus(place, choice, terms);
    return isOffered ? this.terms.veskPlus() : undefined;
  }

  private async offerSubscription(): Promise<void> {
    const answer = await this.modals.open<SubscriptionAnswer>(
      import('../../services/vesk-plus/subscription-modal-component').then(
        (m) => m.SubscriptionModalComponent,
      ),
      { label: 'Upgrade to VESK+ & Save 20%', narrow: 'sheet', width: '420px' },
    );
    if (answer === 'others') this.goToViewSubscriptions();
    else if (answer) this.choices.set({ addsVeskPlus: answer === 'add' });
  }
}
