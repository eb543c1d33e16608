import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { type ProxyNumber, formatSmartNumber } from './proxy-number';

/** The conversations of the account and the numbers that they go through. */
@Injectable({ providedIn: 'root' })
export class CommunicationService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly storage = inject(VeskStorage);

  readonly proxyNumbers: QuerySource<ProxyNumber[]> = {
    key: ['proxy-numbers'],
    fetch: async () =>
      this.keep(await this.http.get('api/v1/customer/shared-inbox/list-proxy-numbers?includes=chat_rooms')),
    age: 600_000,
  };

  getProxyNumbers(): Promise<ProxyNumber[]> {
    return this.queries.fetch(this.proxyNumbers);
  }

  /** The messages show the numbers of last time until they have loaded. */
  private async keep(numbers: ProxyNumber[]): Promise<ProxyNumber[]> {
    const shown = (type: ProxyNumber['number_type']) =>
      formatSmartNumber(numbers.find((number) => number.number_type === type)?.phone_number ?? '');
    localStorage.setItem('cachedGuestNumber', shown('guest'));
    localStorage.setItem('cachedProNumber', shown('homekeeper'));
    await this.storage.save('hasClientSmartNumber', shown('guest') !== '');
    return numbers;
  }
}
