import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AgentActivity, AgentSettings, AgentUserSettings } from '../agent-settings';
import { ontoStored } from './onto-stored';

/** The AI agents of the account. */
@Injectable({ providedIn: 'root' })
export class AgentsProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  /** The last save, perhaps of a page that was left. Reads wait for it: they would bring old data. */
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

  /** Saves only what was changed since `savedBefore`. The rest stays as others have left it. */
  async updateAgentSettings(
    key: string,
    settings: AgentUserSettings,
    savedBefore: AgentUserSettings,
  ): Promise<AgentSettings> {
    const save = this.sendAgentSettings(key, settings, savedBefore);
    this.lastSave = save.catch(() => undefined);
    const agent = await save;
    this.queries.invalidate(this.settings.key);
    return agent;
  }

  /** Reads the stored settings first: the back end takes them only whole. */
  private async sendAgentSettings(
    key: string,
    settings: AgentUserSettings,
    savedBefore: AgentUserSettings,
  ): Promise<AgentSettings> {
    const agents = await this.http.get<AgentSettings[]>('api/v1/customer/ai-agents');
    const stored = agents.find((agent) => agent.key === key)?.user_settings ?? {};
    return this.http.post(
      api`api/v1/customer/ai-agents/${key}/set-user-settings`,
      ontoStored(stored, savedBefore, settings),
    );
  }
}
