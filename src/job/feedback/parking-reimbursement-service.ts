import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ParkingAnswer, ParkingReimbursementRequest } from '~/models/parking-reimbursement';

@Injectable({ providedIn: 'root' })
export class ParkingReimbursementService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** All requests, answered ones included. */
  listRequests(jobId: number): QuerySource<ParkingReimbursementRequest[]> {
    return {
      key: ['feedback', 'parking', jobId],
      fetch: () => this.http.get(api`api/v1/customer/cleanings/${jobId}/parking-reimbursements`),
    };
  }

  async responseRequest(jobId: number, id: number, status: ParkingAnswer): Promise<void> {
    const requests = this.listRequests(jobId);
    try {
      await settleWrite(
        () =>
          this.http.put(api`api/v1/customer/cleanings/${jobId}/parking-reimbursements/${id}/response`, {
            status,
          }),
        async () => {
          const now = await this.queries.fetch(requests, 0);
          return now.some((request) => request.id === id && request.status === status);
        },
      );
    } finally {
      this.queries.invalidate(...MONEY);
      await this.queries.refresh(requests.key);
    }
  }
}
