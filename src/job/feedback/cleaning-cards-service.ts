/*
 * Extends a job's details with one list of its present and former pros, each with a first name and
 * the id of their part in the job. `getCleaning` describes the read as a query source, and the
 * helpers below work on its result.
 */
import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import type { JobDetail } from '~/models/job-detail';
import type { JobPro } from '~/models/job-pro';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { firstNameOf } from './job-feedback';

export interface CleaningCard extends JobDetail {
  /** The job's pros, followed by those who have left it. */
  lastHks: (JobPro & { hkJobId: number | null; firstName: string })[];
}

/** Reads jobs with their present and former pros. */
@Injectable({ providedIn: 'root' })
export class CleaningCardsService {
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);

  getCleaning(jobId: number): QuerySource<CleaningCard> {
    return {
      key: ['jobs', 'card', jobId],
      fetch: async () => {
        // Goes through the query client, so the job's details are shared with other readers of the
        // same source.
        const job = await this.queries.fetch(this.schedule.jobDetail(jobId));
        // The former part may be absent, one object or a list, and `flat` evens this out.
        // Reversing puts present parts before former ones: former 7 and present 8 and 9 become 9,
        // 8, 7. A pro with several parts thus gets the latest present one, or null without any.
        const proJobs = [job.last_inactive_homekeeper_job ?? [], job.homekeeper_jobs].flat().reverse();
        const lastHks = [...job.homekeepers, ...job.last_inactive_homekeepers].map((pro) => ({
          ...pro,
          hkJobId: proJobs.find(({ user_id }) => user_id === pro.id)?.id ?? null,
          firstName: firstNameOf(pro),
        }));
        return { ...job, lastHks };
      },
    };
  }
}

export const getHkdataByHkJobId = (card: CleaningCard | undefined, hkJobId: number) =>
  card?.lastHks.find((pro) => pro.hkJobId === hkJobId);

/**
 * The job's own service type comes first, and the booking's service stands in if there is none.
 * With neither, the answer is false.
 */
export const isCleaningJob = ({ job, booking }: JobDetail): boolean =>
  !!(job.service_type_details ?? booking.bookable_service)?.key.includes('regular_cleaning');
