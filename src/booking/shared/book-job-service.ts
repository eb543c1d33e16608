import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { Viewer } from '~/core/session/viewer';
import type { AcceptanceEstimate } from '~/models/acceptance-estimate';
import { hasRentalTerms } from '~/models/account-type';
import type { ProFilterOption } from '~/models/pro-filter-option';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { AddressPricesService } from '~/properties/shared/address-prices-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import type { BookingFormTemplate } from '../services/booking-form-template';
import type {
  BookingPayload,
  CreatedRecord,
  PlanRequestPayload,
  QuotePayload,
  RequestWindow,
} from '../services/booking-payloads';
import type { BookingType } from '../services/booking-types';
import { payNowPriceOf } from '../services/prices/price-rules';
import { getBookingExperiment, namesSurcharge } from './booking-experiment';
import {
  type RequiredTeamService,
  type ServiceOption,
  type TeamAddressService,
  platformOption,
  privateOption,
} from './service-option';

export interface AcceptedBid {
  booking_id: number;
  homekeeper_id: number;
  /** In cents. */
  amount: number | null;
  date: string;
  time: string;
  instant_booking: boolean | null;
}

/** Short cleanings with two pros, which are not offered for homes. */
const RENTAL_ONLY = ['regular_cleaning.turnover_one_hour', 'regular_cleaning.turnover_two_and_a_half_hours'];

/** Reads what can be booked at a property and with whom, and books it. Pages send through `BookingSubmission`. */
@Injectable({ providedIn: 'root' })
export class BookJobService {
  private readonly http = inject(HttpClientService);
  private readonly client = inject(ClientService);
  private readonly prices = inject(AddressPricesService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly viewer = inject(Viewer);

  /** All services of the platform, with the names that the account has given them. */
  readonly allRequiredTeamServices: QuerySource<RequiredTeamService[]> = {
    key: ['bookable-services', 'all'],
    fetch: async () => {
      const records = await this.http.get<RequiredTeamService[]>('api/v1/customer/required-team-services');
      return records.map((record) => ({ ...record, original_name: record.original_name || record.name }));
    },
  };

  proFilters(addressId: number, categoryId?: number | null): QuerySource<ProFilterOption[]> {
    const filter = { service_type_id: categoryId ?? CLEANING_CATEGORY_ID, address_id: addressId };
    return {
      key: ['pros', 'filters', addressId, filter.service_type_id],
      fetch: () => this.http.get(api`api/v2/common/calendar/filters?${filter}`),
    };
  }

  /** The platform's services in a category. With `proId`, only those that this pro does. */
  requiredTeamServices(
    addressId: number,
    categoryId?: number | null,
    proId?: number,
  ): QuerySource<ServiceOption[]> {
    const category = categoryId ?? CLEANING_CATEGORY_ID;
    const filter = { address_id: addressId, service_type_id: category, homekeeper_id: proId };
    const terms = this.terms();
    const isHome = this.viewer.accountType() === 'regular';
    return {
      key: ['bookable-services', 'platform', addressId, category, proId, terms, isHome],
      fetch: async () => {
        const [records, { billing }] = await Promise.all([
          this.http.get<RequiredTeamService[]>(api`api/v1/customer/required-team-services?${filter}`),
          this.client.getClientSettings(),
        ]);
        const options = records
          .filter(({ key }) => !isHome || !RENTAL_ONLY.includes(key))
          .map((record) => platformOption(record, terms));
        return billing?.charge.type === 'after_cleaning'
          ? this.withPayNowPrices(addressId, options)
          : options;
      },
    };
  }

  /** These pros' own services, by default in all categories. */
  teamServices(
    addressId: number,
    proIds: readonly number[],
    categoryId?: number | null,
  ): QuerySource<ServiceOption[]> {
    const filter = {
      'filters[homekeeper_ids]': proIds,
      'filters[address_ids]': addressId,
      includes: ['proposal', 'plan', 'service_category'],
      per_page: 500,
    };
    const terms = this.terms();
    return {
      key: ['bookable-services', 'private', addressId, proIds.join(), categoryId],
      fetch: async () =>
        (await this.http.get<TeamAddressService[]>(api`api/v1/customer/team-address-services?${filter}`))
          .filter((record) => !categoryId || record.service_category.id === categoryId)
          .map((record) => privateOption(record, terms)),
    };
  }

  /** Empty if the service has no questions. */
  bookingFormTemplate(serviceKey: string): QuerySource<BookingFormTemplate[]> {
    return {
      key: ['booking-forms', 'template', serviceKey],
      fetch: () =>
        this.http.get(api`api/v1/customer/booking-form-templates?${{ service_type_key: serviceKey }}`),
    };
  }

  /** How likely it is that a pro accepts a job request with this window. */
  requestProbability(
    addressId: number,
    serviceKey: string,
    window: RequestWindow,
  ): QuerySource<AcceptanceEstimate> {
    const request = {
      address_id: addressId,
      'booking[service_type_key]': serviceKey,
      'booking[start_date_no_earlier_than]': window.start_date_no_earlier_than,
      'booking[start_time_no_earlier_than]': window.start_time_no_earlier_than,
      'booking[end_date_no_later_than]': window.end_date_no_later_than,
      'booking[end_time_no_later_than]': window.end_time_no_later_than,
    };
    return {
      key: ['estimates', ...Object.values(request)],
      fetch: () => this.http.get(api`api/v1/customer/bookings/acceptance-probability-preview?${request}`),
    };
  }

  /** If `name` is null, the platform's name applies again. */
  async updateRequiredTeamServiceName(id: number, name: string | null): Promise<void> {
    await this.http.post(api`api/v1/customer/required-team-services/${id}/update`, { name });
    this.queries.invalidate(['bookable-services']);
  }

  saveJob(
    type: BookingType,
    body: BookingPayload | PlanRequestPayload | QuotePayload,
    moved: { planId?: number; bookingId?: number } = {},
  ): Promise<CreatedRecord> {
    const paths: Record<BookingType, string> = {
      add_job: 'api/v1/customer/plans',
      add_one_time_job: 'api/v1/customer/bookings',
      reschedule_plan: api`api/v1/customer/plans/${moved.planId ?? 0}/reschedule`,
      reschedule_job: api`api/v1/customer/bookings/${moved.bookingId ?? 0}/reschedule`,
    };
    return this.http.post(paths[type], body);
  }

  /** Books the pro who made the bid. */
  async acceptBid(bid: AcceptedBid): Promise<void> {
    await settleWrite(
      () => this.http.post(api`api/v1/customer/bookings/${bid.booking_id}/accept-potential-homekeeper`, bid),
      () => this.isTaken(bid),
    );
    this.queries.invalidate(['schedule'], ['jobs'], ['bookings'], ['pros'], ['billing']);
  }

  private async isTaken({ booking_id, homekeeper_id, date, time }: AcceptedBid): Promise<boolean> {
    const { booking, quotes } = await this.queries.fetch(this.schedule.booking(booking_id), 0);
    const { homekeepers, start_datetime_local: start } = booking.current_job;
    if (homekeepers.some(({ id }) => id === homekeeper_id)) return start.startsWith(`${date}T${time}`);
    // A pro who still has to confirm is found in the quotes.
    return quotes.quotes
      .flatMap((quote) => (quote.id === homekeeper_id && quote.rates) || [])
      .flatMap((day) => (day.date === date ? day.times : []))
      .some((slot) => slot.time === time && slot.status === 'accepted_by_customer');
  }

  private async withPayNowPrices(addressId: number, options: ServiceOption[]): Promise<ServiceOption[]> {
    // Does without the price table if the person may book, but not read it.
    const table = await this.prices.getPriceTable(addressId).catch(() => []);
    return options.map((option) => {
      const row = table.find(({ key }) => key === option.key);
      return { ...option, payNowPrice: payNowPriceOf(option.price, row?.prices.base_price) };
    });
  }

  private terms() {
    return {
      isRental: hasRentalTerms(this.viewer.accountType()),
      namesSurcharge: namesSurcharge(getBookingExperiment()),
    };
  }
}
