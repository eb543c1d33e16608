import { Component, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ProSearchService } from '~/pros/shared/pro-search-service';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

const CHANNELS = [
  { channel: 'email', title: 'Email Details', intro: 'VESK successfully sent this email to {name}:' },
  { channel: 'sms', title: 'SMS Details', intro: 'VESK successfully sent this sms to {name}:' },
  {
    channel: 'app',
    title: 'App Notification Details',
    intro: 'VESK successfully sent this in app notification to {name}:',
  },
] as const;

/** Shows a message that a pro was sent during the search. Parameters: `NotificationDetailsParams`. */
@Component({
  selector: 'app-notification-details-page',
  imports: [CardComponent, LoadErrorComponent, PageComponent, TranslatePipe],
  template: `
    <app-page canGoBack [title]="way?.title ?? 'App Notification Details'">
      @if (notification.data(); as record) {
        @if (way) {
          @let content = record.notifications?.[way.channel]?.content;
          <p class="secondary-body-inline text-center">
            {{ way.intro | translate: { name: record.homekeeper?.first_name ?? '' } }}
          </p>
          <vesk-card>
            @if (way.channel === 'email') {
              <h3 class="header-inline">{{ content?.subject }}</h3>
              <div class="body-inline body-text mail" [innerHTML]="content?.body ?? ''"></div>
            } @else {
              @if (way.channel === 'app') {
                <h3 class="header-inline">{{ content?.title }}</h3>
              }
              <div class="body-inline message">{{ content?.message }}</div>
            }
          </vesk-card>
        }
      } @else {
        <vesk-load-error [query]="notification" />
      }
    </app-page>
  `,
  styles: `
    vesk-card {
      --card-padding: 16px;
      overflow-wrap: anywhere;
    }

    h3 {
      margin: 0 0 8px;
    }

    .mail {
      overflow-x: auto;
    }

    .message {
      white-space: pre-line;
    }
  `,
})
export class NotificationDetailsPage {
  private readonly params = inject(PageParams);
  private readonly proSearch = inject(ProSearchService);

  protected readonly way = CHANNELS.find(({ channel }) => channel === this.params.get('notificationType'));
  protected readonly notification = query(() =>
    this.proSearch.waterfallNotificationHistory(Number(this.params.get('notificationId'))),
  );
}
