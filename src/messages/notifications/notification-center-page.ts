import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { pagedQuery, type PagedSource } from '~/core/data/paged-query';
import { QueryClient } from '~/core/data/query-client';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { Loading } from '~/core/loading/loading';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { DisputeOpener } from '~/job/shared/disputes/dispute-opener';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { Notification } from '../notification';
import { NotificationsApiService } from '../notifications-api-service';
import { NotificationsQueriesService } from '../notifications-queries-service';
import { NotificationsRedirectService } from '../notifications-redirect-service';
import { groupMessages, isAboutDispute, type NotificationEntry, shownEntries } from './notification-entries';
import { getIcon } from './notification-icon';

const PER_PAGE = 100;

const TYPES = [
  { value: '', viewValue: 'All' },
  { value: 'customer_booking_page', viewValue: 'Bookings' },
  { value: 'address_page', viewValue: 'Addresses' },
  { value: 'homekeeper_page', viewValue: 'Pros' },
  { value: 'guest_reservation_source_page', viewValue: 'Reservations' },
  { value: 'proposal_page', viewValue: 'Proposals' },
  { value: 'invoice_page', viewValue: 'Invoices' },
];

const MENU = [
  { label: 'Mark All As Read', action: 'markAllAsRead' },
  { label: 'Notification Settings', action: 'goToNotificationSettings' },
];

/** The account's notifications, each of which opens what it is about. Keeps `type` and `search` in its parameters. */
@Component({
  selector: 'app-notification-center-page',
  imports: [
    AlertComponent,
    FormsModule,
    ImageComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    ParseDateTimePipe,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SelectComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './notification-center-page.html',
  styleUrl: './notification-center-page.scss',
})
export class NotificationCenterPage {
  private readonly badge = inject(NotificationsQueriesService);
  private readonly disputes = inject(DisputeOpener);
  private readonly notificationsApi = inject(NotificationsApiService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  private readonly redirect = inject(NotificationsRedirectService);

  protected readonly types = TYPES;
  protected readonly menu = MENU;
  protected readonly getIcon = getIcon;

  // The list does not share the badge's key: new notifications must not move the rows under the reader's finger.
  private readonly source: PagedSource<Notification> = {
    key: ['notification-list'],
    perPage: PER_PAGE,
    fetch: (page) => this.notificationsApi.getNotifications(page, PER_PAGE),
    age: 0,
  };
  protected readonly notifications = pagedQuery(() => this.source);

  protected readonly type = computed(() => this.params.get<string>('type') ?? '');
  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  private readonly entries = computed(() => groupMessages(this.notifications.data() ?? []));
  protected readonly shown = computed(() => shownEntries(this.entries(), this.type(), this.search()));
  protected readonly rows = rowsInSight(this.shown, { wide: 70, narrow: 88 });

  /** Notifications opened here show as read without waiting for the back end. */
  private readonly marked = signal<ReadonlySet<number>>(new Set());
  protected readonly isOpening = signal(false);

  protected changeNotificationType(type: string): void {
    this.params.set({ type });
  }

  protected changeSearch(search: string): void {
    this.params.set({ search, type: undefined });
  }

  protected readonly isUnread = ({ id, is_read }: Notification) => !is_read && !this.marked().has(id);

  protected readonly runMenuAction = pressAction(async (action: string) => {
    await (action === 'markAllAsRead'
      ? this.markAllAsRead()
      : this.panel.navigateTo('notification-settings'));
  }, 5000);

  protected hasNotificationAction(notification: Notification): boolean {
    return isAboutDispute(notification) || this.redirect.hasPage(notification.page_data);
  }

  @Loading({ bar: true })
  protected async goToNotificationPage({
    groupedMessagesArray,
    ...notification
  }: NotificationEntry): Promise<void> {
    if (this.isOpening()) return;
    void this.markAsRead([notification, ...groupedMessagesArray].filter(this.isUnread));
    const { name, data } = notification.page_data;
    this.isOpening.set(true);
    try {
      if (isAboutDispute(notification)) await this.disputes.goToDisputeResolution('notification-center');
      else if (this.hasNotificationAction(notification))
        await this.redirect.redirectToPage({ name, data: { ...data, notification } });
    } finally {
      this.isOpening.set(false);
    }
  }

  /** A failure is not worth a message: the notifications are just unread again the next time. */
  private async markAsRead(unread: Notification[]): Promise<void> {
    if (!unread.length) return;
    const ids = unread.map(({ id }) => id);
    this.marked.update((before) => new Set([...before, ...ids]));
    await Promise.allSettled(ids.map((id) => this.notificationsApi.markAsRead(id)));
    this.badge.invalidateNotifications();
  }

  private async markAllAsRead(): Promise<void> {
    await this.notificationsApi.markAllAsRead();
    this.badge.invalidateNotifications();
    this.queries.invalidate(this.source.key);
  }
}
