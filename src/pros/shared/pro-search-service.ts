import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import type { WaterfallNotificationHistory } from '~/models/waterfall-notification-history';
import type { WaterfallSettings } from './pro-records';

/** How the platform searches pros for the account's jobs. */
@Injectable({ providedIn: 'root' })
export class ProSearchService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  readonly waterfallSettings: QuerySource<WaterfallSettings> = {
    key: ['pro-search', 'settings'],
    fetch: () =>
      this.http.get(api`api/v1/customer/waterfall-settings?service_type_id=${CLEANING_CATEGORY_ID}`),
  };

  /** How a pro was notified of a request. */
  waterfallNotificationHistory(id: number): QuerySource<WaterfallNotificationHistory> {
    return {
      key: ['pro-search', 'notifications', id],
      fetch: () => this.http.get(api`api/v1/customer/waterfall-notification-histories/${id}`),
    };
  }

  async updateWaterfallSettings({ key }: WaterfallSettings): Promise<WaterfallSettings> {
    const settings = await this.http.post<WaterfallSettings>('api/v1/customer/waterfall-settings', {
      service_type_id: CLEANING_CATEGORY_ID,
      key,
    });
    this.queries.set(this.waterfallSettings.key, settings);
    return settings;
  }
}
