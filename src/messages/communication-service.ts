import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import { VeskStorage } from '~/core/storage/vesk-storage';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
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

  /** The conversation with a pro's team. Page 1 holds the newest messages, oldest first. Nothing without a team. */
  getSharedInbox(
    teamId: number | null | undefined,
    page = 1,
    perPage = 50,
  ): QuerySource<ListPage<SharedInboxMessage>> | null {
    if (!teamId) return null;
    const wish = {
      'filters[team_id]': teamId,
      page,
      per_page: perPage,
      includes: ['metadata', 'chat_room_key'],
      add_chat_suggestions: true,
    };
    return {
      key: ['messages', 'team', teamId, page, perPage],
      fetch: () => this.http.getPage(api`api/v1/customer/shared-inbox/messages?${wish}`),
    };
  }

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
