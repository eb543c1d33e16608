import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { translate } from '~/core/translation/translation-service';
import { ScheduleService } from '~/schedule/schedule-service';
import type { GuestReservationDetail } from './guest-reservation-detail';

export interface LastReservationDetails {
  reservationId: number;
  /** Whether auto-schedule is on for it. */
  showAutomaticBookingQuestion: boolean;
  /** Its check-out: "Mar 26 at 11:00am". */
  reservationDateTime: string;
}

/** The back end books or cancels the stay's jobs before it answers. */
const AUTO_SCHEDULE_TIME_LIMIT = 60_000;

/** Guests' stays. */
@Injectable({ providedIn: 'root' })
export class GuestReservationsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);

  detail(id: number): QuerySource<GuestReservationDetail> {
    return {
      key: ['reservations', 'detail', id],
      fetch: () => this.http.get(api`api/v1/customer/guest-reservations/${id}/details`),
    };
  }

  /** The stay that a job cleans up after: the one whose card stands right before the job's. */
  async getLastReservationDetails(addressId: number, jobId: number): Promise<LastReservationDetails | null> {
    const cards = await this.queries.fetch(this.schedule.cards(addressId), 0);
    const card = cards[cards.findIndex(({ template_data }) => template_data.job?.id === jobId) - 1];
    if (card?.template !== 'guest_reservations') return null;

    const reservationId = Number(card.id.replace('guest_reservation-', ''));
    const [setting] = (await this.queries.fetch(this.detail(reservationId), 0)).automatic_booking_settings;
    const { check_out_date, check_out_time } = card.template_data;
    const date = formatDateTime(check_out_date, 'MMM d');
    return {
      reservationId,
      showAutomaticBookingQuestion: setting?.is_automatic_booking_enabled ?? false,
      reservationDateTime: check_out_time
        ? translate('{date} at {time}', { date, time: formatDateTime(check_out_time, 'hh:mma') })
        : date,
    };
  }

  /** For all of the stay's services. */
  async toggleAutomaticBookingForReservation(id: number, isOn: boolean): Promise<void> {
    const { automatic_booking_settings: settings } = await this.queries.fetch(this.detail(id), 0);
    const automatic_booking_settings = settings.map(({ bookable_service_key }) => ({
      bookable_service_key,
      is_automatic_booking_enabled: isOn,
    }));
    await this.http.put(
      api`api/v1/customer/guest-reservations/${id}/automatic-booking-settings`,
      { automatic_booking_settings },
      AUTO_SCHEDULE_TIME_LIMIT,
    );
    this.queries.invalidate(['schedule']);
    await this.queries.refresh(['reservations']);
  }

  async delete(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/guest-reservations/${id}`);
    this.queries.invalidate(['schedule'], ['reservations', 'list']);
  }
}
