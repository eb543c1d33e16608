import { DestroyRef, Injectable, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { query } from '~/core/data/query';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { SseService } from '~/core/events/sse-service';
import { AuthState } from '~/core/session/auth-state';
import type { Notification } from './notification';
import { NotificationsApiService } from './notifications-api-service';

/** How many of the newest notifications the badge looks at; it shows "9+" from 10 on. */
const LOOKED_AT = 11;
const POLL_MS = 30_000;
/** The screen is read again this long after a notification: changed data and more notifications may follow it. */
const SOON_MS = 500;
/** The screen is read again at most once in this time, however many notifications come. */
const REST_MS = 15_000;

/**
 * The number of unread notifications, kept up to date by the live events, and by polling while they are down. A
 * notification means that something has happened, so the pages on the screen are read again too.
 */
@Injectable({ providedIn: 'root' })
export class NotificationsQueriesService {
  private readonly notificationsApi = inject(NotificationsApiService);
  private readonly queries = inject(QueryClient);
  private readonly sse = inject(SseService);
  private readonly authState = inject(AuthState);

  private readonly newest: QuerySource<Notification[]> = {
    key: ['notifications', 'badge'],
    fetch: async () => (await this.notificationsApi.getNotifications(1, LOOKED_AT)).rows,
  };
  private readonly badgeQuery = query(() => (this.authState.signedIn() ? this.newest : null), {
    every: () => (this.sse.connectionState() === 'connected' ? null : POLL_MS),
  });

  readonly notificationCount = computed(
    () => this.badgeQuery.data()?.filter((notification) => !notification.is_read).length ?? 0,
  );

  /** The count as the bells show it. */
  readonly badge = computed(() =>
    this.notificationCount() > 9 ? '9+' : String(this.notificationCount() || ''),
  );

  private refreshing?: ReturnType<typeof setTimeout>;
  private lastRefresh = 0;

  constructor() {
    this.sse
      .on('notification.received')
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.queries.markAllOld();
        this.invalidateNotifications();
        this.refreshPages();
      });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.refreshing));
  }

  refetchBadge(): Promise<void> {
    return this.badgeQuery.refetch();
  }

  invalidateNotifications(): void {
    this.queries.invalidate(['notifications']);
  }

  private refreshPages(): void {
    const refresh = () => {
      this.refreshing = undefined;
      this.lastRefresh = Date.now();
      void this.queries.refreshShownInTurn();
    };
    this.refreshing ??= setTimeout(refresh, Math.max(SOON_MS, this.lastRefresh + REST_MS - Date.now()));
  }
}
