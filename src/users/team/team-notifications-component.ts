import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { NotificationCardsComponent } from '~/integrations/shared/notification-cards-component';
import { buildNotificationSettingsArray } from '~/integrations/shared/webhooks/notification-settings';
import { WebhooksService } from '~/integrations/shared/webhooks/webhooks-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

/** The events that are sent for one group, each with its channels. */
@Component({
  selector: 'app-team-notifications',
  imports: [AlertComponent, LoadErrorComponent, NotificationCardsComponent, TextComponent, TranslatePipe],
  templateUrl: './team-notifications-component.html',
  styleUrl: '../sections.scss',
})
export class TeamNotificationsComponent {
  private readonly webhooksService = inject(WebhooksService);
  private readonly panel = inject(RightSidePanelService);

  readonly teamId = input.required<number>();

  protected readonly webhooks = query(() => this.webhooksService.webhooks);
  protected readonly notificationSettings = computed(() =>
    buildNotificationSettingsArray(
      this.webhooks.data()?.filter((webhook) => webhook.customer_account_team?.id === this.teamId()) ?? [],
    ),
  );

  protected add(): void {
    void this.panel.navigateTo('add-account-notification', { cameFromTeamPageId: this.teamId() });
  }
}
