import { computed, inject, signal } from '@angular/core';
import { FeatureVariants } from '~/core/analytics/feature-variants';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { pageProperty } from '~/pros/shared/page-property';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { type BookingFormAnswer, withAnswers } from '../../services/booking-payloads';
import { BOOKING_TYPES, type BookingType, buildBooking, isReschedule } from '../../services/booking-types';
import { FreeTimes, movedBy, timesSearch } from '../../services/choosing/free-times';
import { reportFailure } from '../../services/choosing/report-failure';
import { ServiceAnswers } from '../../services/form/service-answers';
import type { Frequency } from '../../services/frequencies';
import { BookingTerms } from '../../services/prices/booking-terms';
import { type PricedChoice, frequencyItems } from '../../services/prices/price-rules';
import {
  ANY_RATING,
  BEST_RATING,
  FIND_NEW_PRO,
  type ProChoice,
  choiceValue,
  findChoice,
  isPrivatePro,
  namesPro,
  parseFilterToRating,
  proChoiceOf,
} from '../../services/pro-choice';
import { ProChoicesService } from '../../services/pro-choices-service';
import { formatDateForAPI } from '../../services/times/booking-days';
import type { BookJobParams } from '../../shared/book-job-params';
import { BookJobService } from '../../shared/book-job-service';
import type { FixedDraft, Replaced } from '../../shared/sending/booking-draft';
import { findService } from '../../shared/service-option';
import { getJobTimeItems } from '../../shared/time-options';
import { MovedWork } from './moved-work';

/** The page's values: what its opener knew, and what the person has chosen since. */
export interface BookJobValues extends BookJobParams {
  /** The chosen pro option, as a `choiceValue`. */
  proOption?: string;
  /** Whether the person has used the "Pro" field. */
  ratingChosen?: boolean;
  serviceKey?: string;
  frequency?: Frequency;
  /** The day whose times are listed for a private pro. */
  privateDate?: string;
  /** The chosen times, each as "yyyy-MM-dd HH:mm", in order. */
  times?: string[];
  bookingFormAnswers?: BookingFormAnswer[];
  addsVeskPlus?: boolean;
}

/** Pros are compared by their free times for this service. */
const SHORTEST_CLEANING = 'regular_cleaning.one_hour';

/**
 * The choices of pro, service, frequency and times, in this order. Each list depends on the choices before it. A choice
 * that is not on its list is ignored.
 */
export class BookJobChoices {
  private readonly params = inject(PageParams);
  private readonly bookJob = inject(BookJobService);
  private readonly proChoices = inject(ProChoicesService);
  private readonly schedule = inject(ScheduleService);

  readonly values = computed(() => this.params.all() as BookJobValues);
  readonly configuration = computed(() => BOOKING_TYPES[this.values().bookingType ?? 'add_job']);
  /** The type that is sent and decides the price. */
  readonly bookingType = computed((): BookingType => {
    const { shouldInsteadAddJob, isLoggingJob, bookingType = 'add_job' } = this.values();
    return shouldInsteadAddJob || isLoggingJob ? 'add_one_time_job' : bookingType;
  });
  readonly isReschedule = computed(() => isReschedule(this.values().bookingType));
  readonly hidesFrequency = computed(() => BOOKING_TYPES[this.bookingType()].hide_frequency);

  private readonly place = pageProperty();
  private readonly addressId = computed(() => this.values().address?.id ?? this.place.property()?.id ?? null);
  readonly terms: BookingTerms = new BookingTerms(() => ({
    addressId: this.addressId(),
    bookingType: this.bookingType(),
    addsVeskPlus: this.values().addsVeskPlus,
  }));
  readonly moved = new MovedWork(this.values, this.addressId);
  readonly isCleaning = computed(() => this.moved.categoryId() === CLEANING_CATEGORY_ID);

  readonly start = together(this.place.properties, this.terms.load, this.moved.load);
  /** Whether the property or the work to move is missing. */
  readonly lacksSubject = computed(() => {
    const type = this.bookingType();
    const { planId, bookingId, jobId } = this.values();
    if (type === 'reschedule_plan' && !planId) return true;
    if (type === 'reschedule_job' && !bookingId && !jobId) return true;
    return !this.addressId() && this.place.property() === null;
  });

  /** Undefined until the experiment has answered. */
  private readonly showsRatings = signal<boolean | undefined>(undefined);
  readonly filters = query(() => {
    const [addressId, categoryId] = [this.addressId(), this.moved.categoryId()];
    const isGiven = !!this.values().pros?.length;
    return addressId && categoryId && !isGiven ? this.bookJob.proFilters(addressId, categoryId) : null;
  });
  readonly options = computed(() => (this.filters.data() ?? this.values().pros ?? []).map(proChoiceOf));
  readonly pros = computed((): ProChoice[] => {
    if (this.values().isLoggingJob) return this.options().filter(isPrivatePro);
    if (this.showsRatings()) return this.options();
    return [FIND_NEW_PRO, ...this.options().filter(({ kind }) => kind === 'pro')];
  });

  private readonly knowsOptions = computed(
    () => !!this.moved.categoryId() && this.showsRatings() !== undefined && !this.filters.pending(),
  );
  /** The chosen or given pro option. Empty for the first on the list, undefined if a search has to find it. */
  private readonly givenPro = computed(() => {
    const { proOption, isLoggingJob, shouldNotDefaultToLastPro, hkId, filterByPro, flowType } = this.values();
    if (proOption) return proOption;
    if (isLoggingJob || shouldNotDefaultToLastPro) return '';
    if (hkId && (filterByPro || flowType === 'private')) return choiceValue({ kind: 'pro', id: hkId });
    return this.showsRatings() ? undefined : FIND_NEW_PRO.filter;
  });
  /**
   * Whether a certain pro, or any private pro for a logged job, is missing because the list of pros failed to load.
   * Nobody may take their place.
   */
  readonly lacksPro = computed(() => {
    const isWanted = this.values().isLoggingJob || namesPro(this.givenPro() ?? '');
    return isWanted && !this.filters.data() && !!this.filters.error();
  });
  private readonly usualPro = query(() => {
    const property = this.terms.property();
    if (!property || !this.knowsOptions() || this.givenPro() !== undefined) return null;
    const usual = (this.filters.data() ?? this.values().pros ?? []).filter((option) => option.default);
    const candidates = [...usual.slice(0, 1).map(proChoiceOf), BEST_RATING, ANY_RATING];
    return this.proChoices.firstWithTimes(candidates, timesSearch(property, SHORTEST_CLEANING, 'once'));
  });
  readonly pro = computed((): ProChoice | undefined => {
    const usual = this.usualPro.data();
    const value = this.givenPro() ?? (usual ? choiceValue(usual) : undefined);
    if (!this.knowsOptions() || value === undefined || this.lacksPro()) return undefined;
    // "Click here" chooses any rating, even if the opener has left out the ratings.
    const any = this.values().proOption === ANY_RATING.filter ? ANY_RATING : undefined;
    return findChoice(this.pros(), value) ?? any ?? this.pros()[0] ?? ANY_RATING;
  });
  readonly isPrivate = computed(() => isPrivatePro(this.pro()));
  readonly namedPro = computed(() => {
    const pro = this.pro();
    return pro?.kind === 'pro' ? pro : undefined;
  });

  readonly services = query(() => {
    const [pro, addressId] = [this.pro(), this.addressId()];
    return pro && addressId ? this.proChoices.services(pro, addressId, this.moved.categoryId()) : null;
  });
  readonly service = computed(() => {
    const { serviceKey, defaultBookingKey, originalJobData } = this.values();
    return findService(this.services.data(), serviceKey ?? defaultBookingKey ?? originalJobData?.serviceKey);
  });

  readonly frequencies = computed(() => {
    const [service, prices] = [this.service(), this.terms.prices()];
    return service && prices && !this.hidesFrequency()
      ? frequencyItems(service, this.isPrivate(), prices)
      : [];
  });
  readonly frequency = computed((): Frequency | null => {
    if (this.service() && this.hidesFrequency()) return 'once';
    return this.service()?.frequencies.find(({ value }) => value === this.values().frequency)?.value ?? null;
  });
  readonly priced = computed((): PricedChoice | undefined => {
    const service = this.service();
    return service && { service, frequency: this.frequency(), isPrivate: this.isPrivate() };
  });

  readonly times = new FreeTimes(() => {
    const [pro, property, service, frequency] = [
      this.pro(),
      this.terms.property(),
      this.service(),
      this.frequency(),
    ];
    if (!pro || !property || !service || !frequency) return null;
    const { privateDate, providedStartDate, times, isLoggingJob } = this.values();
    return {
      pro,
      property,
      frequency,
      serviceKey: service.key,
      picked: times,
      moved: movedBy(this.bookingType(), this.values()),
      day: privateDate ?? formatDateForAPI(providedStartDate),
      firstDay: isLoggingJob ? formatDateForAPI(providedStartDate) : undefined,
      fixedTimes: isLoggingJob ? getJobTimeItems().map(({ value }) => value) : undefined,
    };
  });

  readonly questions = new ServiceAnswers(
    () => (this.isCleaning() ? undefined : this.service()?.key),
    () => {
      const original = this.values().originalJobData;
      const bookingId = original?.originalBookingId ?? this.moved.bookingId();
      return original && this.isReschedule() && bookingId
        ? this.schedule.jobBookingFormAnswers(bookingId)
        : null;
    },
  );
  /** Cleanings have no questions to wait for. */
  private readonly knowsQuestions = computed(() => this.isCleaning() || this.questions.isKnown());

  /**
   * The work that a request to one pro would move. If a plan holds only one single job, names that job and not the
   * plan: other single jobs may join the plan meanwhile.
   */
  readonly replaced = computed((): Replaced | undefined => {
    const { planId, movedPlan } = this.values();
    if (this.bookingType() === 'reschedule_job') return { bookingId: this.moved.bookingId() };
    if (this.bookingType() !== 'reschedule_plan') return undefined;
    const bookingId = movedPlan?.frequency === 'once' ? movedPlan.bookingId : undefined;
    return bookingId ? { bookingId } : { planId };
  });

  /** Undefined until all choices are made. */
  readonly draft = computed((): FixedDraft | undefined => {
    const [addressId, pro, service, frequency] = [
      this.addressId(),
      this.pro(),
      this.service(),
      this.frequency(),
    ];
    if (!addressId || !pro || !service || !frequency) return undefined;
    if (!this.times.isComplete() || !this.knowsQuestions()) return undefined;
    const bookingType = this.bookingType();
    const body = buildBooking(bookingType, {
      addressId,
      frequency,
      serviceTypeKey: service.key,
      dates: this.times.dates(),
      ratingChosen: this.values().ratingChosen ?? false,
      hkRating: parseFilterToRating(pro),
    });
    return {
      kind: 'booking',
      addressId,
      service,
      bookingType,
      pro: this.namedPro(),
      body: withAnswers(body, this.questions.toSend()),
      moves: isReschedule(bookingType)
        ? { planId: this.values().planId, bookingId: this.moved.bookingId() }
        : undefined,
      movedFrom: this.moved.start(),
    };
  });

  constructor() {
    const variants = inject(FeatureVariants);
    // Only the first flag changes the page. The others are resolved because the page's events report them.
    const flags = ['STAR_RATING_FILTER', 'PERCENT_CHANCE_ACCEPTANCE', 'SELECT_CATEGORY_DESIGN'] as const;
    void Promise.all(flags.map((flag) => variants.resolve(flag))).then(([ratings]) =>
      this.showsRatings.set(ratings !== 'dont-show'),
    );
    for (const read of [this.filters, this.services, this.questions.forms]) reportFailure(read);
  }

  choosePro(proOption: string): void {
    this.set({
      proOption,
      ratingChosen: true,
      isLoggingJob: undefined,
      frequency: undefined,
      times: undefined,
    });
  }

  /** Chooses "Any Rating". Service and frequency stay. */
  showAnyRatingFilter(): void {
    const times = this.isPrivate() ? undefined : this.values().times;
    this.set({ proOption: ANY_RATING.filter, times });
  }

  chooseService(serviceKey: string): void {
    this.set({ serviceKey, frequency: undefined, times: undefined });
  }

  chooseDay(privateDate: string): void {
    // A logged job can have the same times on every day, so the chosen time moves to the new day.
    const [logged] = this.values().isLoggingJob ? this.times.chosen() : [];
    this.set({ privateDate, ...(logged && { times: [`${privateDate} ${logged.time}`] }) });
  }

  /** Also saves property and pro, so that later reads can't change them. */
  set(values: BookJobValues): void {
    const [id, pro] = [this.addressId(), this.pro()];
    this.params.set({
      ...(id && { address: { id } }),
      ...(pro && { proOption: choiceValue(pro) }),
      ...values,
    });
  }
}
