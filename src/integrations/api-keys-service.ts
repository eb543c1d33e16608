import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ApiKey } from '~/models/api-key';

/** The keys with which the account's own programs use the platform. */
@Injectable({ providedIn: 'root' })
export class ApiKeysService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  readonly keys: QuerySource<ApiKey[]> = {
    key: ['api-keys'],
    fetch: () => this.http.get('api/v1/customer/api-keys'),
  };

  async addApiKey(): Promise<void> {
    await this.http.post('api/v1/customer/api-keys');
    await this.queries.refresh(this.keys.key);
  }

  async deleteApiKey(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/api-keys/${id}`);
    await this.queries.refresh(this.keys.key);
  }
}
