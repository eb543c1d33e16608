/*
 * Derives what can be asked of one pro from the page's parameters and from loaded data. Each step
 * waits for the one before it: the pro's detail gives the services, the chosen service gives the
 * frequencies, and a frequency gives the days. The select methods only write to the parameters,
 * and the computed values follow from there. The fields must keep their order, since some of them
 * call methods that read earlier ones while the object is built.
 */
import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { ProsService } from '~/pros/shared/pros-service';
import { BookJobService } from '../../shared/book-job-service';
import { findService } from '../../shared/service-option';
import type { RequestTimeBlock } from '../booking-payloads';
import { requestCategory, requestProperty } from '../choosing/request-subject';
import { offeredDays, withDay } from '../day-ranges/day-ranges';
import { type Frequency, getAmountFrequency } from '../frequencies';
import { BookingTerms } from '../prices/booking-terms';
import { frequencyItems } from '../prices/price-rules';
import { type NamedPro, proIdOf } from '../pro-choice';
import { ProChoicesService } from '../pro-choices-service';
import { clockAt, formatDateForAPI } from '../times/booking-days';
import type { RangeRules } from '../times/range-rules';
import type { RequestProParams } from './request-pro-params';

/** The options on the request-pro page, and the person's choices, which the page's parameters keep. */
export class ProRequestChoices {
  private readonly params = inject(PageParams);
  private readonly pros = inject(ProsService);
  private readonly proChoices = inject(ProChoicesService);
  private readonly bookJob = inject(BookJobService);

  readonly values = computed(() => this.params.all() as Partial<RequestProParams>);
  /**
   * A snapshot from the start. The pro, the category and the single-job mode rest on it, so they
   * stay fixed while `values` follows each change.
   */
  readonly opened = this.values();
  readonly proId = proIdOf(this.opened.pro?.id ?? 0);
  private readonly isSingle =
    Boolean(this.opened.addingOneTimeJob) || this.opened.bookingType === 'add_one_time_job';
  private readonly place = requestProperty();
  readonly addressId = this.place.id;
  /**
   * The service key is read once here, so a service chosen later doesn't change this argument.
   * `values` and `opened` must already be set.
   */
  private readonly category = requestCategory(this.opened.categoryId, this.serviceKey());

  private readonly detail = query(() => {
    const addressId = this.addressId();
    return addressId && this.proId ? this.pros.detail(this.proId, addressId) : null;
  });
  readonly pro = computed((): NamedPro | undefined => {
    const detail = this.detail.data();
    return (
      detail && {
        kind: 'pro',
        id: this.proId,
        name: detail.homekeeper.first_name,
        private: detail.is_private,
      }
    );
  });
  /**
   * Until the pro's detail has loaded, `private` is undefined and the add-on still counts. It
   * drops out once the pro turns out to be private.
   */
  readonly terms: BookingTerms = new BookingTerms(() => ({
    addressId: this.addressId(),
    bookingType: this.opened.bookingType,
    addsVeskPlus: this.values().addsVeskPlus && !this.pro()?.private,
  }));

  readonly services = query(() => {
    const [pro, addressId, categoryId] = [this.pro(), this.addressId(), this.category.id()];
    if (!pro || !addressId || !categoryId) return null;
    // A private pro gets the category as it was given, possibly none, which brings all their
    // services. For other pros, no category would bring only cleanings, so the derived one is
    // passed.
    return this.proChoices.services(pro, addressId, pro.private ? this.opened.categoryId : categoryId);
  });
  /**
   * The rates are left out, so their failure doesn't count as a failed load. The page reads their
   * error separately.
   */
  readonly load = together(
    this.place.properties,
    this.category.services,
    this.detail,
    this.services,
    this.terms.load,
  );
  readonly service = computed(() => findService(this.services.data(), this.serviceKey()));

  /** The rates of a marketplace pro, for each service. */
  readonly rates = query(() => {
    const addressId = this.addressId();
    // Compares with `false` because the value is undefined while the pro loads, and nothing should
    // be fetched then.
    return addressId && this.pro()?.private === false
      ? this.bookJob.teamServices(addressId, [this.proId])
      : null;
  });
  /** The chosen service with the pro's own rate, if the property's price is lower. */
  readonly dearerOffer = computed(() => {
    const offer = findService(this.rates.data(), this.service()?.key) ?? this.service();
    return offer?.isBasePriceAllowedToBook === false ? offer : undefined;
  });

  /** Leaves out two and three times a week: one request can't name several visits. */
  readonly frequencies = computed(() => {
    const [service, pro, prices] = [this.service(), this.pro(), this.terms.prices()];
    if (!service || !pro || !prices || this.isSingle) return [];
    return frequencyItems(service, pro.private, prices).filter(
      ({ value }) => getAmountFrequency(value) === 1,
    );
  });
  /**
   * A stored frequency that the service doesn't offer counts as none, which also empties `days`.
   */
  readonly frequency = computed((): Frequency | null => {
    if (this.isSingle) return this.service() ? 'once' : null;
    return this.frequencies().find(({ value }) => value === this.values().frequency)?.value ?? null;
  });

  readonly rules = computed((): RangeRules => ({
    clock: clockAt(this.terms.property()?.timezone),
    duration: this.service()?.duration ?? 60,
    isPrivate: this.pro()?.private ?? false,
  }));
  /**
   * Only a missing list is replaced by the provided day. An empty one is kept, so days that were
   * cleared don't come back.
   */
  readonly days = computed(() =>
    this.frequency() ? offeredDays(this.rules(), this.values().requestDays ?? this.withProvidedDay([])) : [],
  );

  selectService(serviceKey: string): void {
    // A single job has no frequency to choose, so the first choice of a service ticks the first day.
    const requestDays = this.isSingle && !this.service() ? undefined : [];
    this.params.set({ serviceKey, frequency: undefined, requestDays });
  }

  selectFrequency(frequency: Frequency): void {
    // `selectService` has usually stored an empty list by now, so the first frequency must tick
    // the provided day itself. A later change keeps the days on offer.
    const requestDays = this.frequency() ? this.days() : this.withProvidedDay([]);
    this.params.set({ frequency, requestDays });
  }

  selectDays(requestDays: RequestTimeBlock[]): void {
    this.params.set({ requestDays });
  }

  private serviceKey(): string | undefined {
    return this.values().serviceKey ?? this.opened.serviceType;
  }

  private withProvidedDay(days: RequestTimeBlock[]): RequestTimeBlock[] {
    // Without a given day, this is today on the property's clock, not the device's.
    const day = formatDateForAPI(this.opened.providedStartDate) || this.rules().clock.today;
    return withDay(this.rules(), days, day);
  }
}
