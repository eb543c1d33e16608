import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';

/** A call that was made with an API key. Bodies are JSON values or JSON texts, and may be empty. */
export interface ApiRequestLog {
  id: number;
  created_at: string;
  request: { method: string; path: string; headers: { Host?: string }; body: unknown };
  response: { status_code: number; body: unknown };
}

@Injectable({ providedIn: 'root' })
export class ApiLogsService {
  private readonly http = inject(HttpClientService);

  /** The whole history, the latest call first. */
  readonly logHistory: QuerySource<ApiRequestLog[]> = {
    key: ['api-logs'],
    fetch: () => this.http.get('api/v1/customer/api/request-histories'),
  };
}
