import { Injectable, inject } from '@angular/core';
import { ArrivingProperties } from '~/account/shared/arriving-properties';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import type { PagedSource } from '~/core/data/paged-query';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { minutesOf, timeOf } from '~/core/format/times';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import { translate } from '~/core/translation/translation-service';
import type { AutomaticBookingSetting } from '~/models/address';
import type { JobCard } from '~/models/job-card';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { STAYS, SYNCED } from '../source-query-keys';
import type { GuestReservationSyncRun, SyncRunFilters } from '../sync-run';
import type {
  AutomaticBookingChange,
  GuestReservation,
  NewGuestReservation,
  ReservationFilters,
} from './guest-reservation';
import type { GuestReservationDetail } from './guest-reservation-detail';
import type {
  GuestReservationSource,
  GuestReservationSourceType,
  NewReservationSource,
} from './reservation-source';

export interface LastReservationDetails {
  reservationId: number;
  /** Whether auto-schedule is on for the stay. */
  showAutomaticBookingQuestion: boolean;
  /** The stay's check-out, such as "Mar 26 at 11:00am". */
  reservationDateTime: string;
}

/** Long, since the back end syncs, and books or cancels the stays' jobs, before it answers. */
const SYNC_TIME_LIMIT = 60_000;
const STAYS_PER_PAGE = 25;

/** Reads and changes guests' stays, their sources and syncs, and the auto-schedule settings. */
@Injectable({ providedIn: 'root' })
export class GuestReservationsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly arriving = inject(ArrivingProperties);

  /** Everything that can be connected. */
  sourceTypes({ withActiveDetails = true } = {}): QuerySource<GuestReservationSourceType[]> {
    const includes = withActiveDetails ? 'active_details' : '';
    return {
      key: ['source-types', includes],
      fetch: () => this.http.get(api`api/v1/customer/guest-reservation-source-types?${{ includes }}`),
      age: 600_000,
    };
  }

  /** With `fields`, each source has only these fields. */
  sources(fields: readonly (keyof GuestReservationSource)[] = []): QuerySource<GuestReservationSource[]> {
    return {
      key: ['reservation-sources', 'list', fields],
      fetch: () =>
        this.http.get(api`api/v1/customer/guest-reservation-sources?${{ includes: 'addresses', fields }}`),
    };
  }

  source(id: number): QuerySource<Omit<GuestReservationSource, 'addresses'>> {
    return {
      key: ['reservation-sources', 'detail', id],
      fetch: () => this.http.get(api`api/v1/customer/guest-reservation-sources/${id}`),
    };
  }

  /** The kinds of records in a source. */
  sourceTypeEntities(sourceId: number): QuerySource<{ id: number; name: string }[]> {
    return {
      key: ['reservation-sources', 'entities', sourceId],
      fetch: () =>
        this.http.get(
          api`api/v1/customer/guest-reservation-source-type-entities?guest_reservation_source_id=${sourceId}`,
        ),
    };
  }

  addiCalReservationSource(
    { addressId, importUrl }: { addressId: number; importUrl: string },
    sourceTypeId: number,
  ): Promise<GuestReservationSource> {
    return this.addSource({
      guest_reservation_source_type_id: sourceTypeId,
      data: { address_id: addressId, url: importUrl },
    });
  }

  /** The properties may arrive minutes later; lists of properties look for them until then. */
  async addDirectReservationSource(body: NewReservationSource): Promise<GuestReservationSource> {
    const known = this.arriving.countKnown();
    const source = await this.addSource(body);
    await this.arriving.expect(known);
    return source;
  }

  addConciergeReservationSource(body: NewReservationSource): Promise<GuestReservationSource> {
    return this.addSource(body);
  }

  private async addSource(body: NewReservationSource): Promise<GuestReservationSource> {
    const path = 'api/v1/customer/guest-reservation-sources';
    const source = await this.http.post<GuestReservationSource>(path, body, SYNC_TIME_LIMIT);
    this.queries.invalidate(...SYNCED);
    return source;
  }

  /** Ends a source, its coming and present stays, and the jobs that auto-schedule has booked after the coming ones. */
  async deactivateIntegration(id: number): Promise<void> {
    await this.http.put(api`api/v1/customer/guest-reservation-sources/${id}/deactivate`, {}, SYNC_TIME_LIMIT);
    this.queries.invalidate(...SYNCED);
  }

  /** Within each page, the latest check-in comes first. */
  reservations({ address_id, state }: ReservationFilters): PagedSource<GuestReservation> {
    const filters = { address_id: address_id || undefined, state };
    return {
      key: ['reservations', 'list', filters],
      perPage: STAYS_PER_PAGE,
      fetch: async (page) => {
        const { rows, total } = await this.http.getPage<GuestReservation>(
          api`api/v1/customer/guest-reservations?${{ ...filters, page, per_page: STAYS_PER_PAGE }}`,
        );
        return { rows: rows.toSorted((a, b) => b.check_in_date.localeCompare(a.check_in_date)), total };
      },
    };
  }

  async create(body: NewGuestReservation): Promise<void> {
    await this.http.post('api/v1/customer/guest-reservations', body, SYNC_TIME_LIMIT);
    this.queries.invalidate(...STAYS);
  }

  async update(id: number, body: Partial<NewGuestReservation>): Promise<void> {
    await this.http.put(api`api/v1/customer/guest-reservations/${id}`, body, SYNC_TIME_LIMIT);
    this.queries.invalidate(...STAYS);
  }

  detail(id: number): QuerySource<GuestReservationDetail> {
    return {
      key: ['reservations', 'detail', id],
      fetch: () => this.http.get(api`api/v1/customer/guest-reservations/${id}/details`),
    };
  }

  /** The stay after which a job cleans up: its card stands right before the card of the job. */
  async getLastReservationDetails(addressId: number, jobId: number): Promise<LastReservationDetails | null> {
    const cards = await this.queries.fetch(this.schedule.cards(addressId), 0);
    const position = cards.findIndex(({ template_data }) => template_data.job?.id === jobId);
    const [card, job] = [cards[position - 1], cards[position]?.template_data.job];
    if (card?.template !== 'guest_reservations') return null;
    const { check_out_date, check_out_time } = card.template_data;
    const { start_datetime_local: start = '', service_type_details: service } = job ?? {};
    const minutes = minutesOf(start.slice(11)) + (service?.duration_in_minutes ?? 0);
    const end = `${start.slice(0, 10)}T${timeOf(minutes)}`;
    // The guest is still there when the job ends, so it does not clean up after them.
    if (end <= `${check_out_date}T${check_out_time ?? ''}`) return null;

    const reservationId = Number(card.id.replace('guest_reservation-', ''));
    const [setting] = (await this.queries.fetch(this.detail(reservationId), 0)).automatic_booking_settings;
    const date = formatDateTime(check_out_date, 'MMM d');
    return {
      reservationId,
      showAutomaticBookingQuestion: setting?.is_automatic_booking_enabled ?? false,
      reservationDateTime: check_out_time
        ? translate('{date} at {time}', { date, time: formatDateTime(check_out_time, 'hh:mma') })
        : date,
    };
  }

  /** Switches auto-schedule for all services of the stay. */
  async toggleAutomaticBookingForReservation(id: number, isOn: boolean): Promise<void> {
    const { automatic_booking_settings: settings } = await this.queries.fetch(this.detail(id), 0);
    const automatic_booking_settings = settings.map(({ bookable_service_key }) => ({
      bookable_service_key,
      is_automatic_booking_enabled: isOn,
    }));
    await this.http.put(
      api`api/v1/customer/guest-reservations/${id}/automatic-booking-settings`,
      { automatic_booking_settings },
      SYNC_TIME_LIMIT,
    );
    this.queries.invalidate(['schedule']);
    await this.queries.refresh(['reservations']);
  }

  async delete(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/guest-reservations/${id}`);
    this.queries.invalidate(['schedule'], ['reservations', 'list'], addressQueryKeys.all);
  }

  /** An entry for each service that auto-schedule books at the property. */
  automaticBookingSettings(addressId: number): QuerySource<AutomaticBookingSetting[]> {
    return {
      key: ['automatic-booking', 'services', addressId],
      fetch: () => this.http.get(api`api/v1/customer/automatic-booking-settings?address_id=${addressId}`),
    };
  }

  /** An entry for each of these properties that has a setting. */
  automaticBookingSettingsForAddresses(ids: readonly number[]): QuerySource<AutomaticBookingSetting[]> {
    return {
      key: ['automatic-booking', 'properties', ids],
      fetch: () =>
        this.http.get(api`api/v1/customer/automatic-booking-settings?${{ 'filters[address_ids]': ids }}`),
    };
  }

  /** Whether auto-schedule has booked a job that is still to come at one of these properties. */
  hasBookedAt(addressIds: readonly number[]): QuerySource<boolean> {
    return {
      key: ['automatic-booking', 'booked', addressIds],
      fetch: async () => {
        // Reads one property after another, so that other requests need not wait.
        for (const addressId of addressIds) {
          const cards = await this.queries.fetch(this.schedule.cards(addressId));
          // Once the guests have left, only the job's card says that the job is automatic. If the customer has moved
          // the job, only the stay itself says so.
          const isAutomatic = ({ template, template_data: { booking } }: JobCard) =>
            template !== 'feedback' && booking?.is_automatic;
          if (cards.some(isAutomatic)) return true;
          const stays = cards.filter(
            ({ template }, index) => template === 'guest_reservations' && cards[index + 1]?.template_data.job,
          );
          for (const { id } of stays) {
            const stay = await this.queries.fetch(this.detail(Number(id.replace('guest_reservation-', ''))));
            if (stay.automatic_booking_statuses.some(({ key }) => key === 'booked')) return true;
          }
        }
        return false;
      },
    };
  }

  async updateManyAddressAutomaticBooking(body: AutomaticBookingChange): Promise<void> {
    await this.http.post('api/v1/customer/automatic-booking-settings/create-many', body);
    this.queries.invalidate(['automatic-booking'], ['reservation-sources'], ...STAYS);
  }

  async updateAddressAutomaticBooking(body: Partial<AutomaticBookingSetting>, id: number): Promise<void> {
    await this.http.put(api`api/v1/customer/automatic-booking-settings/${id}`, body, SYNC_TIME_LIMIT);
    this.queries.invalidate(['automatic-booking'], ['reservation-sources'], ...STAYS);
  }

  /** Always read anew, since sources are also synced without a write of ours. */
  auditLogs(
    page = 1,
    perPage = 5,
    { status, address_ids }: SyncRunFilters = {},
  ): QuerySource<ListPage<GuestReservationSyncRun>> {
    const wish = { page, per_page: perPage, 'filters[status]': status, 'filters[address_ids]': address_ids };
    return {
      key: ['sync-runs', 'list', wish],
      fetch: () => this.http.getPage(api`api/v1/customer/guest-reservation-source-sync-runs?${wish}`),
      age: 0,
    };
  }

  /** A sync. Always read anew, since it may have ended meanwhile. */
  auditLog(id: number): QuerySource<GuestReservationSyncRun | null> {
    return {
      key: ['sync-runs', 'detail', id],
      fetch: () => this.http.get(api`api/v1/customer/guest-reservation-source-sync-runs/${id}`),
      age: 0,
    };
  }
}
