import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { OutsideLinkComponent } from '~/schedule/shared/outside-link-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ListItemComponent } from '~/ui-kit/layout/list-item/list-item-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { NotificationCardsComponent } from '../shared/notification-cards-component';
import { WebhooksService } from '../shared/webhooks/webhooks-service';
import { offersWebhooks } from '../webhooks/webhook-form';
import { notificationsByGroup } from './notifications-by-group';

const STEPS = [
  {
    icon: 'assets/svg/link-outline.svg',
    header: 'Select Channel',
    body: 'VESK can push notifications to a webhook or Slack.',
  },
  {
    icon: 'assets/svg/checkbox-outline.svg',
    header: 'Choose Events',
    body: 'Select what you want to be notified about (booked jobs, messages, etc.)',
  },
  {
    icon: 'assets/svg/notifications-outline.svg',
    header: 'Receive Notifications',
    body: 'Get instant notifications for your chosen events.',
  },
];

/** Lists the account's webhooks by group and event. Parameter: `backPage`. */
@Component({
  selector: 'app-account-notifications-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ListItemComponent,
    LoadErrorComponent,
    NotificationCardsComponent,
    OutsideLinkComponent,
    PageComponent,
    TranslatePipe,
  ],
  templateUrl: './account-notifications-page.html',
})
export class AccountNotificationsPage {
  private readonly service = inject(WebhooksService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly backPage = inject(PageParams).get<string>('backPage') ?? 'more';
  protected readonly steps = STEPS;
  protected readonly webhooks = query(() => this.service.webhooks);
  protected readonly groups = computed(() => notificationsByGroup(this.webhooks.data() ?? []));
  protected readonly hasNone = computed(() => this.groups().every((group) => !group.notifications.length));
  protected readonly offersAdding = offersWebhooks();
  protected readonly add = () => this.panel.navigateTo('add-account-notification');
}
