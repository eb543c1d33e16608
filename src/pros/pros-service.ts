/*
 * Offers the account's pros as a keyed source for queries.
 */
import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import type { Pro } from '~/models/pro';

/** The pros of the account. Who changes one invalidates `['pros']`. */
@Injectable({ providedIn: 'root' })
export class ProsService {
  private readonly http = inject(HttpClientService);

  readonly all: QuerySource<Pro[]> = {
    key: ['pros', 'list'],
    // `ProAddition` reads `address_homekeeper_priorities` from these pros to learn which lists a
    // pro is on, so keep that include.
    fetch: () =>
      this.http.get('api/v1/customer/homekeepers?includes=next_job,last_job,address_homekeeper_priorities'),
    age: 180_000,
  };
}
