/*
 * Gives the account record one shared source, so that pages can watch it as a query and `getMe`
 * can fetch it once.
 */
import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import type { MeRecord } from '~/models/me-record';

/** The signed-in account. */
@Injectable({ providedIn: 'root' })
export class ClientService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  readonly me: QuerySource<MeRecord> = {
    key: ['me'],
    fetch: () => this.http.get('api/v1/customer/me'),
    age: 600_000,
  };

  getMe(force = false): Promise<MeRecord> {
    // Age 0 reads anew, while `undefined` leaves it to the source's own `age`.
    return this.queries.fetch(this.me, force ? 0 : undefined);
  }
}
