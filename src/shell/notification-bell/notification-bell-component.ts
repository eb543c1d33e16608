import { Component, inject } from '@angular/core';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RightSidePanelService } from '../panel/right-side-panel-service';
import { UNREAD_BADGE } from './unread-badge';

/** The bell with the number of unread notifications. It opens the notification centre. */
@Component({
  selector: 'app-notification-bell',
  imports: [ImageComponent, PrefetchDirective, TranslatePipe],
  template: `
    <vesk-image
      class="no-margin"
      src="assets/svg/notifications.svg"
      label="Notifications"
      width="22"
      prefetch="notification-center"
      [title]="'Notifications' | translate"
      (action)="open()"
    />
    @if (badge()) {
      <span>{{ badge() }}</span>
    }
  `,
  styleUrl: './notification-bell-component.scss',
})
export class NotificationBellComponent {
  protected readonly badge = inject(UNREAD_BADGE);
  private readonly panel = inject(RightSidePanelService);

  protected async open(): Promise<void> {
    await this.panel.navigateTo('notification-center', {}, { only: true });
  }
}
