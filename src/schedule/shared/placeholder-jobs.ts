import { Injectable, inject, signal } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';

export interface PlaceholderJob {
  addressId: number;
  /** "yyyy-MM-dd" and "HH:mm", at the property. */
  date: string;
  time: string;
}

/**
 * Keeps a job's place on the schedule while its booking is being sent.
 *
 *     this.placeholders.addSkeletonJobToCalendar(date, time, addressId);
 *     await this.send().finally(() => this.placeholders.removeSkeletonJobFromCalendar());
 */
@Injectable({ providedIn: 'root' })
export class PlaceholderJobs {
  private readonly queries = inject(QueryClient);
  private readonly jobs = signal<readonly PlaceholderJob[]>([]);

  readonly all = this.jobs.asReadonly();

  /** `date` is an ISO date or date-time, `time` "H:mm". */
  addSkeletonJobToCalendar(date: string, time: string, addressId: number): void {
    const job = { addressId, date: date.slice(0, 10), time: time.padStart(5, '0') };
    this.jobs.update((jobs) => [...jobs, job]);
  }

  /** The placeholders stay until the shown calendar has been read again, so that jobs replace them without a gap. */
  removeSkeletonJobFromCalendar(): void {
    const sent = this.jobs();
    void this.queries
      .refresh(['schedule', 'calendar'])
      .finally(() => this.jobs.update((jobs) => jobs.filter((job) => !sent.includes(job))));
  }
}
