import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import type { JobHistoryEntry } from '~/models/job-history-entry';

export interface PastJobsFilter {
  address_ids?: readonly number[];
  /** "yyyy-MM-dd". */
  from_date?: string | null;
  until_date?: string | null;
}

export interface NoShowReport {
  job_id: number;
  homekeeper_ids: number[];
  performances: { performance: 'no_show'; homekeeper_id: number }[];
  add_credit: boolean;
  /** In cents. The back end may grant less. */
  amount: number;
}

/** Reads past jobs, and sends what the customer says about them afterwards. */
@Injectable({ providedIn: 'root' })
export class PastJobsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly client = inject(ClientService);

  /** All past jobs of the account or of a pro, the newest first. */
  cleaningsHistory(proId?: number): QuerySource<JobHistoryEntry[]> {
    return {
      key: ['past-jobs', 'all', proId ?? ''],
      fetch: () => this.http.get(api`api/v1/customer/cleanings/history?${{ homekeeper_id: proId }}`),
    };
  }

  /** The first page is 1. */
  cleaningsHistoryPage(
    page = 1,
    perPage = 10,
    { address_ids, from_date, until_date }: PastJobsFilter = {},
  ): QuerySource<ListPage<JobHistoryEntry>> {
    const query = {
      page,
      per_page: perPage,
      'filters[address_ids]': address_ids,
      'filters[from_date]': from_date,
      'filters[until_date]': until_date,
    };
    return {
      key: ['past-jobs', 'page', query],
      fetch: () => this.http.getPage(api`api/v1/customer/cleanings/history?${query}`),
    };
  }

  async markNoShow(report: NoShowReport): Promise<void> {
    const { customer_account: account } = await this.client.getMe();
    try {
      await this.http.post(api`api/v1/customers/${account.id}/homekeeper-did-not-show-up`, report);
    } finally {
      // Reads anew after a refusal, too: the job may have been cancelled elsewhere.
      this.queries.invalidate(['past-jobs'], ['jobs'], ['bookings'], ['schedule'], ['billing']);
    }
  }

  sendFeedback(feedback: object, jobId: number): Promise<unknown> {
    return this.http.post(api`api/v1/me/jobs/${jobId}/feedback`, feedback);
  }
}

/** The jobs of a property, given by its id or its shown address. Without a property, all jobs. */
export function getCleaningHistByAddress<Job extends { address_id?: number; display_address?: string }>(
  jobs: readonly Job[],
  property?: number | string,
): Job[] {
  return jobs.filter((job) => !property || job.address_id === property || job.display_address === property);
}
