import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AgentSettings } from './agent-settings';

/** The AI agents of the account. Who changes one invalidates `settings.key`. */
@Injectable({ providedIn: 'root' })
export class AgentsProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  readonly settings: QuerySource<AgentSettings[]> = {
    key: ['agents'],
    fetch: () => this.http.get('api/v1/customer/ai-agents'),
    age: 600_000,
  };

  async updateAgentSettings(key: string, settings: AgentSettings['user_settings']): Promise<AgentSettings> {
    const path = api`api/v1/customer/ai-agents/${key}/set-user-settings`;
    const agent = await this.http.post<AgentSettings>(path, settings);
    this.queries.invalidate(this.settings.key);
    return agent;
  }
}
