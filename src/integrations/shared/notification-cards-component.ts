/*
 * Shows the notification settings that the parent passes in and handles presses on their channels.
 * A press can open the webhook's details in the side panel or ask to remove the event, which
 * `WebhooksService` does after confirmation. The component keeps no copy of the settings, so a
 * removal shows once the parent passes new ones.
 */
import { TitleCasePipe } from '@angular/common';
import { Component, booleanAttribute, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import {
  type NotificationChannel,
  type NotificationSetting,
  shortChannelName,
} from './webhooks/notification-settings';
import { WebhooksService } from './webhooks/webhooks-service';

/** A card for each event, with the channels that get it. Each channel can be removed. */
@Component({
  selector: 'app-notification-cards',
  imports: [CardComponent, ImageComponent, TitleCasePipe, TranslatePipe],
  templateUrl: './notification-cards-component.html',
  styleUrl: './notification-cards-component.scss',
})
export class NotificationCardsComponent {
  private readonly webhooks = inject(WebhooksService);
  private readonly panel = inject(RightSidePanelService);
  private readonly confirmService = inject(ConfirmService);

  readonly settings = input.required<readonly NotificationSetting[]>();
  /** If set, a press on a channel's name opens its webhook. */
  readonly linked = input(false, { transform: booleanAttribute });

  /**
   * A template reaches members of its class but not imports, hence this field.
   */
  protected readonly shortName = shortChannelName;

  protected goToWebhook({ webhook_id }: NotificationChannel): void {
    void this.panel.navigateTo('webhook-details', { webhookId: webhook_id });
  }

  protected removeEvent(channel: NotificationChannel): void {
    void this.confirmService.confirm({
      title: 'Remove Event for Channel?',
      backText: 'Go Back',
      confirmText: 'Remove',
      isDestructive: true,
      // Handed over as a function, so nothing is removed before the person confirms. If the
      // channel's webhook has two events, one stays; if it has one, the webhook itself is deleted.
      confirmAction: () => this.webhooks.removeEvent(channel),
    });
  }
}
