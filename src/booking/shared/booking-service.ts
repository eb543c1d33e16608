import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { PageValues } from '~/core/navigation/page-params';
import { CurrentAddressService } from '~/core/window/current-address-service';
import { jobPath } from '~/schedule/shared/job-path';
import type { Booking } from '../services/booking';
import type { HomekeeperBid } from '~/models/homekeeper-bid';

const INCLUDES = [
  'current_job',
  'service_type_details',
  'booking_notes',
  'address_task_list',
  'address',
  'plan',
  'custom_fields',
];

/** Reads and changes bookings, and finds the page of a booking's job. */
@Injectable({ providedIn: 'root' })
export class BookingService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly currentAddress = inject(CurrentAddressService);

  getBookingDetail(bookingId: number | string): Promise<Booking> {
    return this.http.get(api`api/v1/customer/bookings/${bookingId}?${{ includes: INCLUDES }}`);
  }

  /** Empty until a pro has bid on the job request. */
  homekeeperBids(bookingId: number): QuerySource<HomekeeperBid[]> {
    return {
      key: ['bookings', 'bids', bookingId],
      fetch: () => this.http.get(api`api/v1/customer/bookings/${bookingId}/homekeeper-bids`),
    };
  }

  /** Gives the job to a private pro, in place of its present pro. */
  async assignPrivatePro(bookingId: number, teamId: number): Promise<void> {
    const body = { booking_id: bookingId, team_id: teamId };
    try {
      await this.http.post(api`api/v1/customer/bookings/${bookingId}/replace-team`, body);
    } finally {
      // Reads anew after a refusal, too: the job may have been cancelled elsewhere.
      this.queries.invalidate(['schedule'], ['jobs'], ['bookings']);
    }
  }

  /** The page of the booking's job, and its values. The job's property becomes the current one. */
  async getBookingPath(bookingId: number | string): Promise<{ path: string; values: PageValues }> {
    const { id, address_id, current_job: job } = await this.getBookingDetail(bookingId);
    this.currentAddress.addressId = address_id;
    const isPast = ['completed', 'incomplete'].includes(job.status);
    const path = jobPath({ id: job.id, addressId: job.address_id, isPrivate: job.is_private, isPast });
    return { path, values: isPast ? {} : { bookingId: id, object: job } };
  }
}
