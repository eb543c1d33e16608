import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { WaterfallNotificationHistory } from '~/models/waterfall-notification-history';

/** Who is asked when a job needs a pro, such as "substitutes_on". */
export interface WaterfallSettings {
  key: string;
}

const CLEANING = 1;

/** How the platform searches pros for the account's jobs. */
@Injectable({ providedIn: 'root' })
export class ProSearchService {
  private readonly http = inject(HttpClientService);

  getWaterfallSettings(): Promise<WaterfallSettings> {
    return this.http.get(api`api/v1/customer/waterfall-settings?service_type_id=${CLEANING}`);
  }

  updateWaterfallSettings({ key }: WaterfallSettings): Promise<WaterfallSettings> {
    return this.http.post('api/v1/customer/waterfall-settings', { service_type_id: CLEANING, key });
  }

  /** How the pros were told of one request. */
  getWaterfallNotificationHistory(id: number): Promise<WaterfallNotificationHistory> {
    return this.http.get(api`api/v1/customer/waterfall-notification-histories/${id}`);
  }
}
