import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';

export type ParkingAnswer = 'approved' | 'rejected';

/** A pro asks to be paid back for parking during a job. */
export interface ParkingReimbursementRequest {
  id: number;
  status: 'pending' | ParkingAnswer;
  /** In cents. */
  amount: number;
  homekeeper: { name: string };
  photo_url: string | null;
}

@Injectable({ providedIn: 'root' })
export class ParkingReimbursementService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** The answered ones too. */
  listRequests(jobId: number): QuerySource<ParkingReimbursementRequest[]> {
    return {
      key: ['feedback', 'parking', jobId],
      fetch: () => this.http.get(api`api/v1/customer/cleanings/${jobId}/parking-reimbursements`),
    };
  }

  async responseRequest(jobId: number, id: number, status: ParkingAnswer): Promise<void> {
    const requests = this.listRequests(jobId);
    try {
      await this.http.put(api`api/v1/customer/cleanings/${jobId}/parking-reimbursements/${id}/response`, {
        status,
      });
    } catch (error) {
      // It may have been answered so all the same, now or the last time.
      const now = await this.queries.fetch(requests, 0).catch(() => []);
      if (!now.some((request) => request.id === id && request.status === status)) throw error;
    } finally {
      this.queries.invalidate(...MONEY);
      await this.queries.refresh(requests.key);
    }
  }
}
