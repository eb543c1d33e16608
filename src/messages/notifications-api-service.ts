import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import type { Notification } from './notification';
import type { NotificationSettingUpdate, NotificationTypeSetting } from './notification-type-setting';

/** The account's notifications, and how it wants to be told of each type. */
@Injectable({ providedIn: 'root' })
export class NotificationsApiService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** Never from the cache: a save replaces the whole setting of its type. */
  readonly notificationSettings: QuerySource<NotificationTypeSetting[]> = {
    key: ['notification-settings'],
    fetch: () => this.http.get('api/v1/customer/notification-settings'),
    age: 0,
    keep: 0,
  };

  /** The newest notification first. */
  getNotifications(page = 1, perPage = 11): Promise<ListPage<Notification>> {
    return this.http.getPage(api`api/v1/customer/notifications?page=${page}&per_page=${perPage}`);
  }

  async updateNotificationSetting(update: NotificationSettingUpdate): Promise<void> {
    await this.http.put('api/v1/customer/notification-settings', update);
    this.queries.invalidate(this.notificationSettings.key);
  }

  async markAsRead(id: number): Promise<void> {
    await this.http.post(api`api/v1/customer/notifications/${id}/mark-as-read`, {});
  }

  async markAllAsRead(): Promise<void> {
    await this.http.post('api/v1/customer/notifications/mark-all-as-read', {});
  }
}
