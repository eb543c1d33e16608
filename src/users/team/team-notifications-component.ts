import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { titleCase } from '~/core/format/title-case';
import { PageFinder } from '~/core/navigation/page-finder';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import {
  buildNotificationSettingsArray,
  type NotificationChannel,
} from '~/integrations/webhooks/notification-settings';
import { WebhooksService } from '~/integrations/webhooks/webhooks-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { PageQuestions } from '../page-questions';
import { RemoveButtonComponent } from '../remove-button-component';

const LONGEST_NAME = 37;

/** The events that are sent for one group, each with its channels. */
@Component({
  selector: 'app-team-notifications',
  imports: [
    AlertComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    RemoveButtonComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './team-notifications-component.html',
  styleUrl: '../sections.scss',
})
export class TeamNotificationsComponent {
  private readonly webhooksService = inject(WebhooksService);
  private readonly panel = inject(RightSidePanelService);

  readonly teamId = input.required<number>();
  /** Those of the page, which shows their failures. */
  readonly questions = input.required<PageQuestions>();

  protected readonly titleCase = titleCase;
  protected readonly canAdd = inject(PageFinder).isBuilt('add-account-notification');
  protected readonly webhooks = query(() => this.webhooksService.webhooks);
  protected readonly notificationSettings = computed(() =>
    buildNotificationSettingsArray(
      this.webhooks.data()?.filter((webhook) => webhook.customer_account_team?.id === this.teamId()) ?? [],
    ),
  );

  protected shortName({ name }: NotificationChannel): string {
    return name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME)}...` : name;
  }

  protected add(): void {
    void this.panel.navigateTo('add-account-notification', { cameFromTeamPageId: this.teamId() });
  }

  protected async removeEvent(channel: NotificationChannel): Promise<void> {
    await this.questions().ask({ title: 'Remove Event for Channel?', confirmText: 'Remove' }, () =>
      this.webhooksService.removeEvent(channel),
    );
  }
}
