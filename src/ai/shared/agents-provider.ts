import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AgentActivity, AgentSettings, AgentUserSettings } from '../agent-settings';

/** The AI agents of the account. */
@Injectable({ providedIn: 'root' })
export class AgentsProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  /** A page that is left saves on its way out. What is read meanwhile would be the state before. */
  private lastSave?: Promise<unknown>;

  readonly settings: QuerySource<AgentSettings[]> = {
    key: ['agents'],
    fetch: async () => {
      await this.lastSave;
      return this.http.get('api/v1/customer/ai-agents');
    },
    age: 600_000,
  };

  activity = (key: string, page: number, per_page: number): QuerySource<AgentActivity[]> => ({
    key: ['agent-activities', key, page, per_page],
    fetch: () => this.http.get(api`api/v1/customer/ai-agents/${key}/activities?${{ page, per_page }}`),
    age: 0,
  });

  async updateAgentSettings(key: string, settings: AgentUserSettings): Promise<AgentSettings> {
    const save = this.http.post<AgentSettings>(
      api`api/v1/customer/ai-agents/${key}/set-user-settings`,
      settings,
    );
    this.lastSave = save.catch(() => undefined);
    const agent = await save;
    this.queries.invalidate(this.settings.key);
    return agent;
  }
}
