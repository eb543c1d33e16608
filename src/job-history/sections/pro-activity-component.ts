import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { nameOf } from '~/core/format/name-of';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CommunicationService } from '~/messages/shared/communication-service';
import { MessageComponent } from '~/messages/shared/message-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import type { ProActivity } from '../shared/past-job-facts';

/** The reports of a pro during a job, with a link to the messages. */
@Component({
  selector: 'app-pro-activity',
  imports: [CardComponent, ImageComponent, InitialsIconComponent, MessageComponent, TranslatePipe],
  template: `
    @let pro = activity().pro;
    <vesk-card role="region" [attr.aria-label]="name()">
      <div class="lines">
        <div class="line">
          <vesk-initials-icon [fullName]="name()" />
          <h3 class="header-inline">{{ pro.text || name() }}</h3>
          @if (pro.first_name) {
            <span class="end messages">
              <vesk-image
                class="title-size no-margin"
                src="assets/svg/chatbubbles.svg"
                label="Messages"
                (action)="goToMessageThreadPage()"
              />
              @if (numberOfUnreadMessages(); as count) {
                <span
                  class="unread"
                  role="status"
                  [attr.aria-label]="'{count} unread' | translate: { count }"
                >
                  {{ count }}
                </span>
              }
            </span>
          }
        </div>
        @for (update of activity().updates; track $index) {
          <app-message [class.ruled]="$first" [message]="update" />
        }
      </div>
    </vesk-card>
  `,
  styleUrl: './_section.scss',
  styles: `
    h3 {
      min-width: 0;
      overflow-wrap: anywhere;
    }

    .messages {
      position: relative;
    }

    .unread {
      position: absolute;
      top: -8px;
      right: -8px;
      min-width: 16px;
      padding: 0 4px;
      border-radius: 8px;
      background: var(--vesk-red);
      color: var(--vesk-bg-card);
      font-size: 11px;
      font-weight: 700;
      line-height: 16px;
      text-align: center;
      pointer-events: none;
    }
  `,
})
export class ProActivityComponent {
  private readonly communication = inject(CommunicationService);
  private readonly panel = inject(RightSidePanelService);

  readonly activity = input.required<ProActivity>();

  protected readonly name = computed(() => nameOf(this.activity().pro));
  private readonly inbox = query(() => this.communication.getSharedInbox(this.activity().pro.main_team_id));
  protected readonly numberOfUnreadMessages = computed(
    () => this.inbox.data()?.rows.filter(({ is_read }) => !is_read).length,
  );

  protected goToMessageThreadPage(): void {
    void this.panel.navigateTo('message-thread', { backPage: 'messages', proId: this.activity().pro.id });
  }
}
