import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import type {
  CreatedRecord,
  OneJobRequestPayload,
  ProRequestPayload,
  SubstituteRequestPayload,
} from '../services/booking-payloads';

/** Sends and answers requests for work. Pages send new requests through `BookingSubmission`. */
@Injectable({ providedIn: 'root' })
export class RequestsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleWrites);

  /** For a single job. `saveJob` sends requests that repeat, as plans. */
  addJobRequest(request: OneJobRequestPayload): Promise<CreatedRecord> {
    return this.http.post('api/v1/customer/bookings', request);
  }

  addProRequest(addressId: number, request: ProRequestPayload): Promise<CreatedRecord> {
    return this.http.post(api`api/v2/customer/addresses/${addressId}/availability-requests`, request);
  }

  async addRequestSubstitute(request: SubstituteRequestPayload, jobId: number): Promise<void> {
    await this.http.post(api`api/v1/customer/cleanings/${jobId}/request-substitutes`, request);
  }

  deleteProRequest(addressId: number, requestId: number): Promise<void> {
    return this.schedule.cancelCrafRequest({ id: requestId, address_id: addressId });
  }

  /** Books the pro at one of the times that they have proposed. */
  async acceptProCounterRequest(
    requestId: number,
    addressId: number,
    start: { date: string; time: string },
  ): Promise<void> {
    await this.http.put(`${proRequestPath(addressId, requestId)}/accept`, start);
    this.schedule.jobsChanged();
    this.queries.invalidate(['requests'], ['pros']);
  }

  async rejectProCounterRequest(requestId: number, addressId: number): Promise<void> {
    await this.http.put(`${proRequestPath(addressId, requestId)}/reject`);
    this.queries.invalidate(['schedule'], ['requests']);
  }

  getSelectableDatesAndTimes(
    addressId: number,
    wish: Record<string, string | number | boolean | null | undefined>,
  ): Promise<unknown> {
    return this.http.get(
      api`api/v1/customer/addresses/${addressId}/availability-requests/selectable-dates-and-times?${wish}`,
    );
  }

  /** The times that can be requested for a substitute. */
  getRequestSubstitute(jobId: number): Promise<unknown> {
    return this.http.get(api`api/v1/customer/cleanings/${jobId}/request-substitute-times`);
  }

  deleteRequestSubstitute(jobId: number): Promise<unknown> {
    return this.http.delete(api`api/v1/customer/cleanings/${jobId}/request-substitutes`);
  }

  /** Requests a substitute for one of a job's two pros. */
  addRequestSubstitute1hk(request: object, jobId: number): Promise<unknown> {
    return this.http.post(api`api/v1/customer/cleanings/${jobId}/request-half-substitutes`, request);
  }
}

function proRequestPath(addressId: number, requestId: number): string {
  return api`api/v1/customer/addresses/${addressId}/availability-requests/${requestId}`;
}
