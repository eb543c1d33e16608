import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AgentSettings } from './agent-settings';

/** The AI agents of the account. Who changes one invalidates `settings.key`. */
@Injectable({ providedIn: 'root' })
export class AgentsProvider {
  private readonly http = inject(HttpClientService);

  readonly settings: QuerySource<AgentSettings[]> = {
    key: ['agents'],
    fetch: () => this.http.get('api/v1/customer/ai-agents'),
    age: 600_000,
  };
}
