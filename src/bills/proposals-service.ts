import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AccountProposal } from '~/models/proposal';

/** The offers that pros have sent. */
@Injectable({ providedIn: 'root' })
export class ProposalsService {
  private readonly http = inject(HttpClientService);

  /** Of every status. */
  getProposalsByTeam(teamId: number): QuerySource<AccountProposal[]> {
    return {
      key: ['proposals', 'team', teamId],
      fetch: () => this.http.get(api`api/v1/customer/proposals?team_id=${teamId}`),
    };
  }
}
