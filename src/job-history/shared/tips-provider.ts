import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { Tip } from '~/models/tip';

@Injectable({ providedIn: 'root' })
export class TipsProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** The job's tips, parking reimbursements included. */
  getCleaningTips(jobId: number): QuerySource<Tip[]> {
    return {
      key: ['tips', jobId],
      fetch: () => this.http.get(api`api/v1/customer/cleanings/${jobId}/tips`),
    };
  }

  /** Sets a pro's tip, in cents. If it is sent twice, it is paid once. */
  async addTip(jobId: number, homekeeperJobId: number, amount: number): Promise<void> {
    await this.http.put(api`api/v1/customer/cleanings/${jobId}/homekeeper_jobs/${homekeeperJobId}/tips`, {
      amount,
    });
    this.queries.invalidate(...MONEY);
  }
}
