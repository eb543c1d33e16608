import {
  Component,
  DestroyRef,
  afterNextRender,
  computed,
  effect,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { FormGroup } from '@angular/forms';
import { CardFirst } from '~/account/shared/autopilot/card-first';
import { ClientService } from '~/account/shared/client-service';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { query } from '~/core/data/query';
import { nameOf } from '~/core/format/name-of';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { controlOf } from '~/core/forms/control-of';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { LoadingStateService } from '~/core/loading/loading-state-service';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { categoryName } from '~/models/service-category';
import { AddressesService } from '~/properties/shared/addresses-service';
import { entriesOf, isPro, parseProsIntoGroups } from '~/pros/shared/priority-list';
import { updatePriorityListSentence } from '~/pros/shared/priority-sentence';
import { hasPrivatePro } from '~/pros/shared/pro-filters';
import { ProsService } from '~/pros/shared/pros-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import type { BookJobParams } from '../../shared/book-job-params';
import { OtherCardComponent } from '../../shared/other-card-component';
import type { BookingDraft } from '../../shared/sending/booking-draft';
import { BookingSubmission } from '../../shared/sending/booking-submission';
import { platformKeyOf } from '../../shared/service-option';
import { AcceptanceCardComponent } from '../acceptance-card/acceptance-card-component';
import { LowPriceComponent } from '../choosing/low-price-component';
import { RateChange } from '../choosing/rate-change';
import { reportFailure } from '../choosing/report-failure';
import { DayRangesComponent } from '../day-ranges/day-ranges-component';
import { DynamicBookingFormComponent } from '../form/dynamic-booking-form-component';
import { JobNote } from '../form/job-note';
import { ServiceAnswers } from '../form/service-answers';
import { FREQUENCY_LABELS } from '../frequencies';
import { BookingTerms } from '../prices/booking-terms';
import { getDisplayPriceForJob, todayNote } from '../prices/price-rules';
import { SEARCH_AGENT, isPrivatePro } from '../pro-choice';
import { RequestWindowComponent } from '../request-window/request-window-component';
import { ConfirmPages } from '../sending/confirm-pages';
import { frequencyText, jobLossOf, lossOf, planLossOf, resultOf } from '../sending/draft-summary';
import { SAME_DAY_NOTE, isCompleteWindow } from '../times/window-rules';
import { CategoryChoices } from './category-choices';
import { draftOf } from './category-draft';
import { JobStartComponent } from './job-start-component';
import { NewProCardComponent } from './new-pro-card-component';
import { offerToAddUnlistedPros } from './pro-additions';

const TABS = [
  { tab: 'assign', label: 'Assign Pro' },
  { tab: 'request', label: 'Send Job Request' },
] as const;

/** Assigns a job to a private pro, or sends a request, from one screen. Values: `BookJobParams`. */
@Component({
  selector: 'app-select-category-page',
  imports: [
    AcceptanceCardComponent,
    ButtonComponent,
    DayRangesComponent,
    DynamicBookingFormComponent,
    ErrorMessageComponent,
    FormDirective,
    JobStartComponent,
    LoadErrorComponent,
    LoaderComponent,
    LowPriceComponent,
    NewProCardComponent,
    OtherCardComponent,
    PageComponent,
    RequestWindowComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './select-category-page.html',
  styleUrls: ['../../../ui-kit/layout/loader/line-loader.scss', './select-category-page.scss'],
})
export class SelectCategoryPage {
  private readonly params = inject(PageParams);
  private readonly addresses = inject(AddressesService);
  private readonly pros = inject(ProsService);
  private readonly schedule = inject(ScheduleService);
  private readonly cardFirst = inject(CardFirst);
  private readonly rateChange = inject(RateChange);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);
  private readonly util = inject(UtilService);
  private readonly loadingState = inject(LoadingStateService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly life = inject(DestroyRef);
  private closing?: Promise<void>;

  protected readonly choices = new CategoryChoices();
  /** The replaced job, whose note and answers are filled in. */
  private readonly original = this.choices.original ?? { originalBookingId: this.choices.movedBookingId };
  protected readonly questions = new ServiceAnswers(
    () => this.choices.service()?.key,
    () => {
      const id = this.original.originalBookingId;
      return id ? this.schedule.jobBookingFormAnswers(id) : null;
    },
  );
  protected readonly note = new JobNote(this.original);
  protected readonly form = new Submission(new FormGroup({}));
  protected readonly submission = new BookingSubmission();
  private readonly otherCard = viewChild(OtherCardComponent);

  protected readonly pageTitle = getPageTitle(this.choices.opened);
  protected readonly tabs = TABS;

  protected readonly propertyField = controlOf(() => this.choices.property()?.id);
  protected readonly serviceTypeField = controlOf(() => this.choices.category()?.id);
  protected readonly proField = controlOf(this.choices.proValue);
  protected readonly serviceField = controlOf(() => this.choices.service()?.key);
  protected readonly frequencyField = controlOf(this.choices.frequency);

  protected readonly propertyItems = computed(() =>
    (this.choices.properties.data() ?? []).map(({ id, address_name, address1 }) => ({
      value: id,
      viewValue: address_name || address1,
      isName: true,
    })),
  );
  protected readonly serviceTypeItems = computed(() =>
    (this.choices.categories.data() ?? []).map((category) => ({
      value: category.id,
      viewValue: categoryName(category),
      icon: category.icon_url ?? undefined,
    })),
  );
  protected readonly proItems = computed(() => [
    ...(this.choices.tab() === 'request' ? [{ value: 'all_my_pros', viewValue: SEARCH_AGENT.name }] : []),
    ...(this.choices.pros.data() ?? []).map((pro) => ({
      value: pro.id,
      viewValue: nameOf(pro),
      isName: true,
    })),
    { value: 'add_pro', viewValue: `+ ${translate('Add pro')}` },
  ]);
  protected readonly proServiceItems = computed(() =>
    this.choices
      .services()
      .map(({ key, title }) => ({ value: key, viewValue: serviceTitle(title), isName: true })),
  );
  protected readonly frequencyItems = computed(() =>
    this.choices.frequencies().map((value) => ({ value, viewValue: FREQUENCY_LABELS[value] })),
  );

  protected readonly isAgent = computed(() => this.choices.pro()?.kind === 'agent');
  protected readonly terms = new BookingTerms(() => ({
    addressId: this.choices.list()?.addressId,
    bookingType: this.choices.replaced ? 'reschedule_job' : 'add_job',
    movedBookingId: this.choices.movedBookingId,
  }));
  protected readonly sameDayNote = computed(() =>
    this.terms.isSubstitute(this.choices.service()) ? '' : SAME_DAY_NOTE,
  );
  /** Says what the job costs if the one asked pro takes a time today. Empty if no such time is offered. */
  protected readonly todayNote = computed(() => {
    const [service, prices] = [this.choices.service(), this.terms.prices()];
    const { clock, isPrivate } = this.choices.rangeRules();
    const isToday = this.choices.days().some(({ date }) => date === clock.today);
    if (!service || !prices || !isToday || isPrivate || this.terms.isSubstitute(service)) return '';
    return todayNote(service, prices);
  });
  /** The price as markup. */
  protected readonly price = computed(() => {
    const [service, prices] = [this.choices.service(), this.terms.prices()];
    if (!service || !prices) return '';
    const choice = {
      service,
      frequency: this.choices.frequency(),
      isPrivate: isPrivatePro(this.choices.pro()),
    };
    const price = getDisplayPriceForJob(choice, prices);
    // The agent also asks private pros, who have rates of their own.
    return service.price && this.isAgent() && hasPrivatePro(this.choices.pros.data() ?? [])
      ? translate('If somebody other than your own pros takes the job, it costs {price}.', { price })
      : price;
  });
  /**
   * Whether the request may end the present work: when the one asked pro says yes, or at once if the agent asks several
   * pros, who may all refuse.
   */
  protected readonly givesUpWork = computed(() => {
    const { tab, pro, replaced } = this.choices;
    return tab() === 'request' && !!pro() && !(this.isAgent() && replaced?.lacksPro);
  });
  protected readonly loss = computed(() => {
    const { movedBooking, movedBookingId, replaced } = this.choices;
    const pro = this.choices.pro();
    if (replaced?.planId && this.choices.tab() === 'assign') {
      const [frequency, starts] = [this.choices.frequency(), this.choices.starts()];
      const { clock } = this.choices.rangeRules();
      return jobLossOf(replaced.planId, this.choices.planCards.data() ?? [], { frequency, starts, clock });
    }
    if (!pro || !this.givesUpWork()) return '';
    const isOne = !this.isAgent();
    const asked = { name: isOne ? pro.name : translate(pro.name), isOne };
    return replaced?.planId && !movedBookingId ? planLossOf(asked) : lossOf(movedBooking.data(), asked);
  });
  /** Whether the page shows what the person has to read before they send: the price, and which job ends. */
  private readonly isTold = computed(
    () =>
      !!this.terms.prices() &&
      (!this.givesUpWork() || !this.choices.movedBookingId || !!this.choices.movedBooking.data()),
  );
  protected readonly priorityList = query(() => {
    const list = this.choices.list();
    return list && this.isAgent() ? this.pros.priorityList(list.categoryId, list.addressId) : null;
  });
  private readonly groups = computed(() => {
    const list = this.priorityList.data();
    return list && parseProsIntoGroups(list);
  });
  protected readonly priorityListSentence = computed(() => {
    const groups = this.groups();
    return groups && updatePriorityListSentence(groups);
  });
  /** Only set if the list looks for new pros, whom the estimate is about. */
  protected readonly estimatedWindow = computed(() => {
    const findsNewPros = this.groups()?.favorited.some((card) => !entriesOf(card).every(isPro));
    return findsNewPros && isCompleteWindow(this.choices.window()) ? this.choices.window() : null;
  });

  protected readonly isChanging = computed(
    () => this.choices.offered.pending() || this.questions.forms.pending(),
  );
  protected readonly isSending = computed(() => this.loadingState.loading);
  protected readonly canSubmit = computed(
    () => !!this.submission.sent() || (this.isTold() && this.questions.isKnown()),
  );
  protected readonly buttonText = computed(() => {
    const { isRescheduling, bookingType } = this.choices.opened;
    if (isRescheduling) return 'Reschedule Job';
    if (bookingType === 'reschedule_job' || bookingType === 'reschedule_plan') return this.pageTitle;
    return this.choices.tab() === 'assign' ? 'Assign Pro' : 'Send Job Request';
  });

  protected readonly submitForm = async () => {
    const otherCard = this.otherCard();
    let draft: BookingDraft | undefined;
    try {
      draft = this.submission.sent()?.draft ?? (await this.checkedDraft());
      if (!draft) return;
      const needsNewCard = !draft.pro?.private && otherCard?.isAsked();
      if (needsNewCard && !(await otherCard?.save(draft.addressId))) return;
      await this.submission.send(draft, { isLogged: this.choices.isLogged() });
    } catch (error) {
      const isAsked = await otherCard?.askAfter(error);
      const reason = this.submission.explain(error, { hasCardField: false });
      this.util.showError(isAsked ? this.submission.halfDone() : reason);
      return;
    }
    await this.closePage();
    this.util.showSuccess(this.resultText(draft));
  };

  protected readonly changeServiceRates = async () => {
    const [list, service] = [this.choices.list(), this.choices.service()];
    if (!list || !service) return;
    const price = service.prices?.lowestPossibleBasePrice;
    await this.rateChange.changeServiceRates(list.addressId, platformKeyOf(service.key), price);
  };

  constructor() {
    offerToAddUnlistedPros(this.choices);
    reportFailure(this.note.stored);
    reportFailure(this.questions.stored);
    this.leaveWhenItCannotOpen();
    this.trackInitiateCheckoutForRentals();
    // Closes the page if its booking is sent: people who come back would take its button for a new booking.
    afterNextRender(() => void this.finishSent());
    effect(() => {
      if (this.submission.isFinished()) untracked(() => void this.closePage());
    });
  }

  protected goToJobRequestWorkflows(): void {
    void this.panel.navigateTo('job-request-workflows', { ...this.choices.list() });
  }

  /** Undefined while an answer, a time or a card is missing. */
  private async checkedDraft(): Promise<BookingDraft | undefined> {
    this.form.check();
    if (!this.questions.isValid()) return undefined;
    const draft = draftOf(this.choices, this.questions.toSend(), this.note.toSend());
    if (!draft || draft.kind === 'booking') return draft;
    return (await this.cardFirst.allows({ type: 'job-request', payload: draft }, this.submission.share()))
      ? draft
      : undefined;
  }

  private resultText(draft: BookingDraft): string {
    if (draft.kind === 'booking') return this.choices.replaced ? 'Job rescheduled' : 'Job added';
    const { header, body } = resultOf(draft, frequencyText(draft, undefined));
    return `${header}\n${body}`;
  }

  private async finishSent(): Promise<void> {
    try {
      const sent = await this.submission.findSent();
      if (sent && !this.submission.halfDone()) await this.submission.send(sent.draft);
    } catch (error) {
      this.util.showError(this.submission.explain(error));
    }
  }

  private closePage(): Promise<void> {
    return (this.closing ??= this.goToSchedule());
  }

  private async goToSchedule(): Promise<void> {
    if (this.life.destroyed) return;
    const property = this.choices.property();
    // On a phone, the cards of the current property come next.
    if (property && !this.windowService.isDesktopRes) this.addresses.setCurrentAddress(property);
    await this.wayToSchedule.leaveJob(this.inPanel());
  }

  private leaveWhenItCannotOpen(): void {
    const pages = inject(ConfirmPages);
    const { load, list } = this.choices;
    effect(() => {
      if (list() || load.fetching() || load.error()) return;
      untracked(() => void pages.showIssueAccessingPage(this.params));
    });
  }

  private trackInitiateCheckoutForRentals(): void {
    const [viewer, auth, analytics] = [inject(Viewer), inject(AuthState), inject(AnalyticsService)];
    const client = inject(ClientService);
    const account = query(() => (viewer.isRental() && !auth.isAnonymous() ? client.me : null));
    const tracking = effect(() => {
      if (this.choices.tab() !== 'request' || !account.data()?.customer_account.first_booking) return;
      untracked(() => void analytics.trackInitiateCheckout());
      tracking.destroy();
    });
  }
}

function getPageTitle({ bookingType, isFindingPro }: BookJobParams): string {
  if (bookingType === 'reschedule_job') return 'Reschedule';
  if (bookingType === 'reschedule_plan') return 'Reschedule Plan';
  return isFindingPro ? 'Find New Pro' : 'Add Job';
}
