import { Component, DestroyRef, afterNextRender, computed, inject, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { FeatureVariants } from '~/core/analytics/feature-variants';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { LoggerService } from '~/core/events/logger-service';
import { addDays } from '~/core/format/days';
import { controlOf } from '~/core/forms/control-of';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { parseProsIntoGroups } from '~/pros/shared/priority-list';
import { updatePriorityListSentence } from '~/pros/shared/priority-sentence';
import { hasPrivatePro } from '~/pros/shared/pro-filters';
import { ProsService } from '~/pros/shared/pros-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { AcceptanceCardComponent } from '../../services/acceptance-card/acceptance-card-component';
import { buildJobRequest } from '../../services/booking-payloads';
import { mayRepeatInPlaceOf } from '../../services/choosing/replaced-job';
import { requestCategory, requestProperty } from '../../services/choosing/request-subject';
import { ServiceCardsComponent } from '../../services/choosing/service-cards-component';
import { DynamicBookingFormComponent } from '../../services/form/dynamic-booking-form-component';
import { JobNote } from '../../services/form/job-note';
import { ServiceAnswers } from '../../services/form/service-answers';
import { FREQUENCY_LABELS, type Frequency } from '../../services/frequencies';
import { BookingTerms } from '../../services/prices/booking-terms';
import { getDisplayPriceForJob } from '../../services/prices/price-rules';
import { RequestWindowComponent } from '../../services/request-window/request-window-component';
import { type ConfirmBookingParams, ConfirmPages } from '../../services/sending/confirm-pages';
import { ReviewedBooking } from '../../services/sending/reviewed-booking';
import { clockAt, formatDateForAPI } from '../../services/times/booking-days';
import {
  type WindowChoice,
  type WindowRules,
  isCompleteWindow,
  requestedWindow,
  shownWindow,
} from '../../services/times/window-rules';
import { BookJobService } from '../../shared/book-job-service';
import { hasSideColumn } from '../../shared/running-summary-component';
import { type ServiceOption, findService } from '../../shared/service-option';
import { answerLists } from './answer-lists';
import type { RequestJobParams } from './request-job-params';

const FREQUENCIES: Frequency[] = ['once', 'every_week', 'every_other_week', 'every_four_weeks'];

/**
 * Offers a job to all pros of a property, within a time window. The confirm page sends the request. Values:
 * `RequestJobParams`.
 */
@Component({
  selector: 'app-request-job-page',
  imports: [
    AcceptanceCardComponent,
    AlertComponent,
    ButtonComponent,
    DynamicBookingFormComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    RequestWindowComponent,
    ScrollWrapperComponent,
    SelectComponent,
    ServiceCardsComponent,
    TextComponent,
    TextareaComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './request-job-page.html',
  styleUrl: './request-job-page.scss',
})
export class RequestJobPage {
  protected readonly params = inject(PageParams);
  private readonly bookJob = inject(BookJobService);
  private readonly pros = inject(ProsService);
  private readonly schedule = inject(ScheduleService);
  private readonly confirmPages = inject(ConfirmPages);
  private readonly variants = inject(FeatureVariants);
  private readonly navCtrl = inject(CustomNavController);
  private readonly viewer = inject(Viewer);
  private readonly logger = inject(LoggerService);
  private readonly windowService = inject(WindowService);
  private readonly life = inject(DestroyRef);
  private readonly reviewed = new ReviewedBooking();

  private readonly opened = this.params.all() as RequestJobParams;
  /** The replaced job, whose note and answers are filled in. */
  private readonly original = {
    originalBookingId: this.opened.bookingId,
    ...(this.opened.isRescheduling && this.opened.originalJobData),
  };
  private readonly replacedBooking = query(() => {
    const { bookingId, originalJobData } = this.opened;
    return bookingId && originalJobData?.lacksPro ? this.schedule.booking(bookingId) : null;
  });
  /** The window of an edited request, or of a job whose pro has dropped out. */
  private readonly formerWindow = computed(
    () => this.opened.originalJobData?.originalWindow ?? requestedWindow(this.replacedBooking.data()),
  );
  private readonly place = requestProperty();
  private readonly category = requestCategory(this.opened.serviceTypeId, this.serviceKey());
  protected readonly addressId = this.place.id;

  private readonly mayRepeat = mayRepeatInPlaceOf(this.opened.bookingId);
  private readonly frequencies = computed(() =>
    FREQUENCIES.filter((one) => one === 'once' || this.mayRepeat()),
  );
  protected readonly frequencyItems = computed(() =>
    this.frequencies().map((value) => ({ value, viewValue: FREQUENCY_LABELS[value] })),
  );
  protected readonly frequency = computed(
    () => this.frequencies().find((one) => one === this.params.get('requestFrequency')) ?? 'once',
  );
  protected readonly frequencyField = controlOf(this.frequency);
  /** The type of this request, whatever the person began with. The confirm page uses this type for the price. */
  private readonly bookingType = computed(() => {
    if (this.frequency() !== 'once') return 'add_job';
    return this.opened.bookingId ? 'reschedule_job' : 'add_one_time_job';
  });
  protected readonly terms = new BookingTerms(() => ({
    addressId: this.addressId(),
    bookingType: this.bookingType(),
    movedBookingId: this.opened.bookingId,
    addsVeskPlus: this.params.get('addsVeskPlus'),
  }));

  protected readonly services = query(() => {
    const [addressId, categoryId] = [this.addressId(), this.category.id()];
    return addressId && categoryId ? this.bookJob.requiredTeamServices(addressId, categoryId) : null;
  });
  private readonly priorityList = query(() => {
    const [addressId, categoryId] = [this.addressId(), this.category.id()];
    return addressId && categoryId ? this.pros.priorityList(categoryId, addressId) : null;
  });
  private readonly allPros = query(() => this.pros.all);
  protected readonly load = together(
    this.place.properties,
    this.category.services,
    this.terms.load,
    this.services,
    this.priorityList,
    this.allPros,
  );
  protected readonly loaded = computed(() =>
    [this.terms.prices(), this.services.data(), this.priorityList.data(), this.allPros.data()].every(Boolean),
  );

  protected readonly service = computed(
    () => findService(this.services.data(), this.serviceKey()) ?? this.services.data()?.[0],
  );
  protected readonly showMoreServices = signal(
    Boolean(this.opened.cameFromBookOrRequest) && !this.opened.serviceKey,
  );
  protected readonly hasPrivatePros = computed(() => hasPrivatePro(this.allPros.data() ?? []));
  protected readonly priorityListSentence = computed(() => {
    const list = this.priorityList.data();
    const groups = list && parseProsIntoGroups(list);
    return groups?.favorited.length ? updatePriorityListSentence(groups) : '';
  });

  protected readonly rules = computed((): WindowRules => ({
    clock: clockAt(this.terms.property()?.timezone),
    duration: this.service()?.duration,
    isFlexible: this.viewer.isRental() || this.hasPrivatePros(),
  }));
  protected readonly window = computed(() => {
    // Today isn't suggested, because a job on the same day costs 50 % more.
    const date = formatDateForAPI(this.opened.providedStartDate) || addDays(this.rules().clock.today, 1);
    const time = this.opened.originalJobData?.originalTime;
    const chosen = this.params.get<WindowChoice>('window');
    return shownWindow(this.rules(), chosen, this.formerWindow(), { date, time });
  });
  protected readonly completeWindow = computed(() =>
    isCompleteWindow(this.window()) ? this.window() : null,
  );
  protected readonly showSameDayTimeAlert = computed(
    () =>
      this.window().start_date_no_earlier_than === this.rules().clock.today &&
      !this.hasPrivatePros() &&
      !this.terms.isSubstitute(this.service()),
  );
  protected readonly offersProSettings = computed(
    () => this.hasPrivatePros() && this.windowService.isDesktopRes,
  );

  protected readonly questions = new ServiceAnswers(
    () => this.service()?.key,
    () => {
      const id = this.original.originalBookingId;
      return id ? this.schedule.jobBookingFormAnswers(id) : null;
    },
  );
  protected readonly note = new JobNote(this.original);
  protected readonly form = new Submission(new FormGroup({}));

  protected readonly hasSideColumn = hasSideColumn();
  private readonly variant = signal(this.variants.known('PERCENT_CHANCE_ACCEPTANCE'));
  protected readonly showsEstimate = computed(() => this.loaded() && this.variant() !== 'dont-show');

  protected readonly priceOf = (service: ServiceOption): string => {
    const prices = this.terms.prices();
    const choice = { service, frequency: this.frequency(), isPrivate: false };
    return prices ? getDisplayPriceForJob(choice, prices) : '';
  };

  protected readonly submit = this.form.action(async () => {
    const values = this.confirmValues();
    if (!values) return;
    try {
      if (await this.reviewed.showIfBooked()) return;
      if (this.life.destroyed) return;
      const shared = { ...values, ...this.reviewed.share() };
      await (this.opened.isPrivateFlow
        ? this.confirmPages.openPlain(shared)
        : this.confirmPages.open(shared));
    } catch (error) {
      this.logger.error(error, 'request-job-get-confirm-page');
      throw error;
    }
  });

  constructor() {
    // Ignores a failure: "Review Request" checks again.
    afterNextRender(() => void this.reviewed.showIfBooked().catch(() => undefined));
    void this.variants.resolve('PERCENT_CHANCE_ACCEPTANCE').then((variant) => this.variant.set(variant));
  }

  protected goToProSettings(): void {
    void this.navCtrl.navigateForward('pro-settings');
  }

  private serviceKey(): string | undefined {
    return this.params.get<string>('serviceKey') ?? this.opened.selectedService?.key;
  }

  /** Undefined while a field is wrong. */
  private confirmValues(): ConfirmBookingParams | undefined {
    const [addressId, service, window] = [this.addressId(), this.service(), this.completeWindow()];
    if (!addressId || !service || !window || !this.questions.isValid()) return undefined;
    const answers = this.questions.toSend();
    const body = {
      ...buildJobRequest({ addressId, serviceTypeKey: service.key, frequency: this.frequency(), window }),
      booking_form: answers,
      ...answerLists(this.questions.forms.data(), answers.input_answers),
    };
    return {
      draft: {
        kind: 'request',
        body,
        addressId,
        service,
        bookingType: this.bookingType(),
        ...this.note.toSend(),
        replaces: { bookingId: this.opened.bookingId, lacksPro: !!this.opened.originalJobData?.lacksPro },
      },
      addsVeskPlus: this.params.get('addsVeskPlus'),
      hasPrivatePros: this.hasPrivatePros(),
    };
  }
}
