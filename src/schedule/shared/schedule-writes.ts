import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient } from '~/core/data/query-client';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AvailabilityRequest } from '~/models/availability-request';
import type { JobNote } from '~/models/job-note';
import { ReplacedJobs } from './replaced-jobs';
import { ScheduleService } from './schedule-service';

export type SharedLinkRequest =
  | { link_origin_key: 'booking'; link_origin_id: number }
  | { link_origin_key: 'address_task_list'; link_origin_id: number; address_id: number };

export interface JobCompletion {
  /** In cents. */
  job_amount: number;
  /** In minutes. */
  job_duration: number;
}

/** Changes the jobs, plans, requests and notes that `ScheduleService` reads. */
@Injectable({ providedIn: 'root' })
export class ScheduleWrites {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly replacedJobs = inject(ReplacedJobs);

  /** `isMoved` says that other work takes the job's place, and may have ended it already. */
  async cancelJob(bookingId: number, { isMoved = false } = {}): Promise<void> {
    const move = { is_moved: isMoved || undefined };
    try {
      await this.http.post(api`api/v1/customer/bookings/${bookingId}/cancel?${move}`);
      this.replacedJobs.note(bookingId);
    } finally {
      // Also after a refusal: somebody else may have cancelled or moved the job.
      this.jobsChanged();
    }
  }

  /** If `isMoved` is set, a pro who is already on the way still comes. */
  async cancelPlan(planId: number, { isMoved = false } = {}): Promise<void> {
    const move = { is_moved: isMoved || undefined };
    try {
      await this.http.post(api`api/v1/customer/plans/${planId}/cancel?${move}`);
    } finally {
      this.jobsChanged();
    }
  }

  /** Withdraws a request to a pro. */
  async cancelCrafRequest({ id, address_id }: Pick<AvailabilityRequest, 'id' | 'address_id'>): Promise<void> {
    await this.http.delete(api`api/v1/customer/addresses/${address_id}/availability-requests/${id}`, {
      availability_request_id: id,
    });
    this.queries.invalidate(['schedule'], ['requests']);
  }

  async markJobComplete(completion: JobCompletion, bookingId: number): Promise<void> {
    await settleWrite(
      () => this.http.post(api`api/v1/customer/bookings/${bookingId}/complete`, completion),
      async () => {
        const { booking } = await this.queries.fetch(this.schedule.booking(bookingId), 0);
        return booking.current_job.job_progress === 'completed' && booking.price === completion.job_amount;
      },
    );
    this.jobsChanged();
  }

  async keepOneProForTwoProJob(jobId: number): Promise<void> {
    await settleWrite(
      () => this.http.post(api`api/v1/customer/cleanings/${jobId}/mark-half-cleaning-as-ok`),
      () => this.lacksNobody(jobId),
    );
    this.jobsChanged();
  }

  createJobLink(request: SharedLinkRequest): Promise<{ uuid: string }> {
    return this.http.post('api/v1/customer/shared-links', request);
  }

  async createJobNote({ booking_id, text }: Pick<JobNote, 'booking_id' | 'text'>): Promise<JobNote> {
    try {
      return await this.http.post<JobNote>('api/v1/customer/booking-notes', {
        booking_id,
        type: 'text',
        text,
      });
    } finally {
      // The note may have been saved although the answer was lost. Then the next save must change it, not add another.
      this.queries.invalidate(['bookings']);
    }
  }

  async updateJobNote(id: number, { text }: Pick<JobNote, 'text'>): Promise<void> {
    await this.http.put(api`api/v1/customer/booking-notes/${id}`, { id, type: 'text', text });
    this.queries.invalidate(['bookings']);
  }

  async deleteJobNote(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/booking-notes/${id}`);
    this.queries.invalidate(['bookings']);
  }

  /** Call this after any write to a job: everything on the screen that shows the job is read again. */
  jobsChanged(): void {
    this.queries.invalidate(['schedule'], ['jobs'], ['bookings'], ['plans'], ['past-jobs'], ['billing']);
    // The list of properties holds the plans, and a plan ends with its last job.
    this.queries.invalidate(addressQueryKeys.list('detailed'));
  }

  async addCleaning(addressId: number, job: object): Promise<void> {
    await this.http.post(api`api/v1/customer/addresses/${addressId}/cleanings`, {
      ...job,
      address_id: addressId,
    });
    this.jobsChanged();
  }

  async rescheduleCleaning(addressId: number, jobId: number, change: object): Promise<void> {
    await this.http.post(api`api/v1/customer/cleanings/${jobId}/reschedule`, {
      ...change,
      address_id: addressId,
    });
    this.jobsChanged();
  }

  private async lacksNobody(jobId: number): Promise<boolean> {
    const { booking } = await this.queries.fetch(this.schedule.jobDetail(jobId));
    const details = await this.queries.fetch(this.schedule.booking(booking.id), 0);
    return details.assignment_status === 'assigned';
  }
}
