import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { isNotFound } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AccountProposal, Proposal } from '~/models/proposal';

type Status = AccountProposal['status'];

/** Reads and answers the pros' proposals. Calls with a uuid need no sign-in. `ProposalBooking` books the proposals. */
@Injectable({ providedIn: 'root' })
export class ProposalsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  getProposals(status: Status): QuerySource<AccountProposal[]> {
    return this.list({ status });
  }

  getProposalsByTeam(teamId: number): QuerySource<AccountProposal[]> {
    return this.list({ team_id: teamId });
  }

  getProposalsByTeamAndStatus(teamId: number, status: Status): QuerySource<AccountProposal[]> {
    return this.list({ status, team_id: teamId });
  }

  /** Fails if the proposal is no longer valid. */
  getProposal(uuid: string): QuerySource<Proposal> {
    return {
      key: ['proposals', 'public', uuid],
      fetch: () => this.http.get(api`api/v1/vesk-website/proposals/${uuid}`),
    };
  }

  async acceptProposal(uuid: string): Promise<void> {
    await this.http.put(api`api/v1/vesk-website/proposals/${uuid}/accept`, {});
    this.queries.invalidate(['proposals', 'list']);
  }

  /** Also succeeds if the proposal is no longer valid: an earlier answer may have been lost. */
  async rejectProposal(uuid: string): Promise<void> {
    await this.http.put(api`api/v1/vesk-website/proposals/${uuid}/reject`, {}).catch((error: unknown) => {
      if (!isNotFound(error)) throw error;
    });
    this.queries.invalidate(['proposals', 'list']);
  }

  private list(wish: { status?: Status; team_id?: number }): QuerySource<AccountProposal[]> {
    return {
      key: ['proposals', 'list', wish],
      fetch: () => this.http.get(api`api/v1/customer/proposals?${wish}`),
    };
  }
}
