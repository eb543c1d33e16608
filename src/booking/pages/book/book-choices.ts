import { Injectable, computed, effect, inject, signal } from '@angular/core';
import { FeatureVariants } from '~/core/analytics/feature-variants';
import { type Query, query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { CustomNavParamsService } from '~/core/navigation/custom-nav-params-service';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { pageProperty } from '~/pros/shared/page-property';
import { prosAtProperty } from '~/pros/shared/pro-filters';
import { ProsService } from '~/pros/shared/pros-service';
import type { BookingFormAnswer } from '../../services/booking-payloads';
import { BOOKING_TYPES, isReschedule } from '../../services/booking-types';
import { reportFailure } from '../../services/choosing/report-failure';
import { isFormValid, questionsOf } from '../../services/form/form-answers';
import type { Frequency } from '../../services/frequencies';
import { BookingTerms } from '../../services/prices/booking-terms';
import { frequencyLabel } from '../../services/prices/price-rules';
import { FIND_NEW_PRO, type NamedPro } from '../../services/pro-choice';
import { ProChoicesService } from '../../services/pro-choices-service';
import { BookJobService } from '../../shared/book-job-service';
import type { SharedSubmission } from '../../shared/sending/booking-submission';
import { MovedWork } from '../book-job/moved-work';
import { type BookPageParams, PAGE_VARIANTS, Step } from './book-page-params';
import { HOUSE_CLEANING, groupServicesByCategory } from './service-categories';

/** True until data or a failure arrives. */
export const isAwaited = (read: Query<unknown>): boolean => read.data() === undefined && !read.error();

const NO_PICK = { picked: undefined, privateDay: undefined };

/** The book page's first three steps: where, what and with whom. A choice that isn't offered is ignored. */
@Injectable()
export class BookChoices {
  private readonly params = inject(PageParams);
  private readonly prosService = inject(ProsService);
  private readonly proChoices = inject(ProChoicesService);
  private readonly bookJob = inject(BookJobService);
  private readonly queries = inject(QueryClient);

  readonly values = computed(() => this.params.all() as BookPageParams);
  readonly bookingType = computed(() => this.values().bookingType ?? 'add_job');
  readonly isReschedule = computed(() => isReschedule(this.bookingType()));

  // The variant of the page, and the experiments.
  readonly pageVariant = computed(() => {
    const { variant, pageVariant } = this.values();
    return PAGE_VARIANTS.find((name) => name === variant) ?? pageVariant ?? null;
  });
  private readonly knownVariant = computed(
    () => PAGE_VARIANTS.find((name) => name === this.pageVariant()) ?? '',
  );
  readonly showSelectTime = computed(() => this.knownVariant().endsWith('select-time'));
  readonly showNonCleaningServices = computed(() => this.knownVariant().startsWith('all-categories'));
  /** Undefined until the experiments have answered. */
  readonly design = signal<{ showsRatings: boolean; showsEstimate: boolean; isList: boolean } | undefined>(
    undefined,
  );

  // The property.
  private readonly place = pageProperty();
  readonly properties = this.place.properties;
  readonly property = computed(
    () => this.properties.data()?.find(({ id }) => id === this.values().address?.id) ?? this.place.property(),
  );
  private readonly addressId = computed(() => this.property()?.id ?? null);
  readonly propertyName = computed(() => this.property()?.address_name || this.property()?.address1 || '');
  readonly terms: BookingTerms = new BookingTerms(() => ({
    addressId: this.addressId(),
    bookingType: this.bookingType(),
    movedBookingId: this.isReschedule() ? this.moved.bookingId() : undefined,
    addsVeskPlus: this.values().addsVeskPlus && !this.isPrivate(),
  }));

  // The kind of work.
  readonly moved = new MovedWork(this.values, this.addressId);
  readonly serviceTypes = query(() => this.prosService.serviceCategories);
  readonly categories = computed(() => groupServicesByCategory(this.serviceTypes.data() ?? []));
  readonly serviceType = computed(() => {
    const [types, { subcategory }] = [this.serviceTypes.data() ?? [], this.values()];
    if (subcategory !== undefined) return types.find(({ key }) => key === subcategory);
    if (this.isReschedule()) return types.find(({ id }) => id === this.moved.categoryId());
    return this.showNonCleaningServices() ? undefined : types.find(({ key }) => key === HOUSE_CLEANING);
  });
  readonly subcategory = computed(() =>
    this.categories()
      .flatMap(({ subcategories }) => subcategories)
      .find(({ apiKey }) => apiKey === this.serviceType()?.key),
  );
  readonly isHouseCleaning = computed(() => this.serviceType()?.key === HOUSE_CLEANING);

  // The pro.
  private readonly allPros = query(() => this.prosService.all);
  /** The property's pros. If the kind of work can't be chosen, only those who do it. */
  readonly pros = computed(() =>
    prosAtProperty(this.allPros.data() ?? [], this.addressId() ?? 0).filter(
      (pro) =>
        this.showNonCleaningServices() ||
        pro.address_homekeeper_priorities.some((place) => place.service_type_id === this.serviceType()?.id),
    ),
  );
  private readonly proRecord = computed(() => {
    const { filterByPro, hkId, proId = this.isReschedule() && filterByPro ? hkId : null } = this.values();
    return this.pros().find(({ id }) => id === Number(proId));
  });
  readonly pro = computed((): NamedPro | undefined => {
    const pro = this.proRecord();
    return pro && { kind: 'pro', id: pro.id, name: pro.name, private: pro.is_private };
  });
  readonly isPrivate = computed((): boolean => this.pro()?.private ?? false);
  /** The kinds of work that the chosen pro does at the property. */
  readonly subcategoriesOfPro = computed(() => {
    const ids = this.proRecord()?.address_homekeeper_priorities.map((place) => place.service_type_id) ?? [];
    const keys = this.serviceTypes.data()?.flatMap(({ id, key }) => (ids.includes(id) ? key : [])) ?? [];
    return this.categories()
      .flatMap(({ subcategories }) => subcategories)
      .filter(({ apiKey }) => keys.includes(apiKey));
  });

  /** Whether the data for the first screen have loaded or failed. */
  readonly isStarted = computed(
    () =>
      !!this.design() &&
      ![this.properties, this.serviceTypes, this.allPros].some(isAwaited) &&
      !this.moved.load.pending(),
  );

  // The step "details": service, frequency and the form's questions.
  private readonly servicesSource = computed(() => {
    const [addressId, categoryId] = [this.addressId(), this.serviceType()?.id];
    if (!addressId || !categoryId || isAwaited(this.allPros)) return null;
    return this.proChoices.services(this.pro() ?? FIND_NEW_PRO, addressId, categoryId);
  });
  private readonly servicesRead = query(this.servicesSource);
  readonly services = computed(() => this.servicesRead.data() ?? []);
  /**
   * Whether services are cards: for cleanings, for a private pro's only service, to show its price, and for moved work,
   * to keep its service and frequency.
   */
  readonly showsCards = computed(
    () => this.isHouseCleaning() || this.isReschedule() || (this.isPrivate() && this.services().length === 1),
  );
  readonly service = computed(() => {
    const all = this.services();
    return this.showsCards() && all.length > 1
      ? all.find(({ key }) => key === this.values().serviceKey)
      : all.at(0);
  });
  readonly hidesFrequency = computed(() => BOOKING_TYPES[this.bookingType()].hide_frequency);
  readonly frequency = computed((): Frequency | undefined => {
    const service = this.service();
    if (!service) return undefined;
    if (this.hidesFrequency() || !this.showsCards()) return 'once';
    return service.frequencies.find(({ value }) => value === this.values().frequency)?.value;
  });

  private readonly formsSource = computed(() => {
    const key = this.service()?.key;
    return key && !this.isHouseCleaning() ? this.bookJob.bookingFormTemplate(key) : null;
  });
  /** If the form can't be read, no questions are asked. */
  readonly forms = query(this.formsSource);
  readonly answers = computed(() => this.values().answers?.[this.serviceType()?.key ?? ''] ?? []);
  /** Whether a needed form is missing: without cards, only the form's answers can tell several services apart. */
  readonly lacksForm = computed(
    () =>
      !this.showsCards() &&
      this.services().length !== 1 &&
      !this.awaitsForms() &&
      !questionsOf(this.forms.data()).length,
  );

  /** For `vesk-load-error`. */
  readonly detailsLoad = together(this.serviceTypes, this.moved.load, this.servicesRead, this.terms.load);
  readonly hasDetails = computed(() => !!this.servicesRead.data() && !!this.terms.prices());
  readonly awaitsForms = computed(() => !!this.formsSource() && isAwaited(this.forms));
  readonly awaitsDetails = computed(() =>
    this.hasDetails() ? this.awaitsForms() : !!this.servicesSource() && !this.detailsLoad.error(),
  );
  readonly areDetailsValid = computed(() => {
    if (!this.hasDetails() || this.awaitsForms() || this.lacksForm()) return false;
    return !!this.frequency() && isFormValid(this.forms.data(), this.answers());
  });

  /** Translated: the chosen service with its frequency. If there was nothing to choose, the kind of work. */
  readonly serviceLine = computed(() => {
    const [service, frequency, prices] = [this.service(), this.frequency(), this.terms.prices()];
    if (!service || !(this.isHouseCleaning() || this.showsCards()))
      return translate(this.subcategory()?.name ?? '');
    const title = serviceTitle(service.title);
    if (!frequency || !prices || !(this.showsCards() || this.hidesFrequency())) return title;
    return `${title} · ${translate(frequencyLabel({ service, frequency, isPrivate: this.isPrivate() }, prices))}`;
  });

  constructor() {
    this.goOnWhereItWasLeft();
    const variants = inject(FeatureVariants);
    const flags = ['STAR_RATING_FILTER', 'PERCENT_CHANCE_ACCEPTANCE', 'SELECT_CATEGORY_DESIGN'] as const;
    void Promise.all(flags.map((flag) => variants.resolve(flag))).then(([ratings, estimate, design]) =>
      this.design.set({
        showsRatings: ratings !== 'dont-show',
        showsEstimate: estimate !== 'dont-show',
        isList: design === 'list',
      }),
    );
    reportFailure(this.serviceTypes);
  }

  /** Keeps the unfinished booking of this variant on the device, and continues it. */
  private goOnWhereItWasLeft(): void {
    const left = inject(CustomNavParamsService);
    const name = `book/${this.knownVariant()}`;
    if (!Object.keys(this.params.kept()).length) this.params.set(left.readParams(name));
    effect(() => {
      const { bookingType, bookingProgress } = this.params.all() as BookPageParams & SharedSubmission;
      if (bookingType) return;
      if (bookingProgress?.sent) left.removeParams(name);
      else left.setParams(name, this.params.kept());
    });
  }

  keep(change: BookPageParams): void {
    this.params.set({ ...change });
  }

  /** Service and frequency stay if the new property offers them, too. */
  chooseProperty(id: number): void {
    this.keep({
      address: { id },
      proId: null,
      highestStep: Step.location,
      ...NO_PICK,
      view: undefined,
      windowDays: undefined,
      windowHours: undefined,
      requestDays: undefined,
    });
  }

  choosePro(proId: number | null): void {
    this.keep({ proId, ...NO_PICK, view: undefined });
  }

  chooseSubcategory(subcategory: string | null): void {
    if (subcategory !== this.serviceType()?.key) this.keep({ subcategory, ...NO_PICK });
  }

  chooseService(serviceKey: string): void {
    this.keep({ serviceKey, frequency: undefined, ...NO_PICK });
  }

  chooseFrequency(frequency: Frequency): void {
    this.keep({ serviceKey: this.service()?.key, frequency, ...NO_PICK });
  }

  answer(answers: BookingFormAnswer[]): void {
    this.keep({ answers: { ...this.values().answers, [this.serviceType()?.key ?? '']: answers } });
  }

  /** Waits for the services of the chosen kind of work, and rejects if they can't be read. */
  async loadServices(): Promise<void> {
    const source = this.servicesSource();
    if (source && !this.servicesRead.data()) await this.queries.fetch(source);
  }
}
