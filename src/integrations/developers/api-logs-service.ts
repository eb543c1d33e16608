import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ApiRequestLog } from '~/models/api-key';

@Injectable({ providedIn: 'root' })
export class ApiLogsService {
  private readonly http = inject(HttpClientService);

  /** The whole history, the latest call first. */
  readonly logHistory: QuerySource<ApiRequestLog[]> = {
    key: ['api-logs'],
    fetch: () => this.http.get('api/v1/customer/api/request-histories'),
  };
}
