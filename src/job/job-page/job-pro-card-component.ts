import { Component, computed, inject, input } from '@angular/core';
import { query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CommunicationService } from '~/messages/shared/communication-service';
import type { BookingDetails } from '~/models/booking-details';
import { ProsService } from '~/pros/shared/pros-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { BadgeComponent } from '~/ui-kit/layout/badge/badge-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import type { JobProEntry } from './job-facts';
import { JobPageActions } from './job-page-actions';

/** A pro of the job. */
@Component({
  selector: 'app-job-pro-card',
  imports: [
    BadgeComponent,
    CardComponent,
    InitialsIconComponent,
    SmallButtonComponent,
    TextComponent,
    TranslatePipe,
  ],
  template: `
    @let pro = entry().pro;
    <vesk-card>
      <div class="stack">
        <div class="line">
          <vesk-initials-icon [fullName]="entry().name" />
          <h3 class="header-inline grow">{{ entry().name }}</h3>
          @if (offersMessage()) {
            @if (numberOfUnreadMessages(); as unread) {
              <vesk-badge tone="red" text="{{ unread }}" />
            }
            <vesk-small-button
              iconOnly
              text="Message"
              image="assets/svg/chatbubble-outline.svg"
              (buttonClick)="actions.goToMessageThreadPage(pro.id)"
            />
          }
        </div>
        @if (entry().offersNoShow) {
          <p class="muted">
            <vesk-text class="link" actionBody="Click here" (action)="actions.markNoShow(booking(), pro)" />
            {{ 'if {name} is not responding and did not show up.' | translate: { name: pro.first_name } }}
          </p>
        }
        @switch (entry().quoteStatus) {
          @case ('accepted_by_customer') {
            <p>
              {{
                'You accepted a quote from {name}. We are confirming with him.'
                  | translate: { name: entry().name || ('Pro' | translate) }
              }}
            </p>
          }
          @case ('declined_by_homekeeper') {
            <p>{{ '{name} declined the job.' | translate: { name: entry().name } }}</p>
          }
        }
      </div>
    </vesk-card>
  `,
  styleUrl: '../job-sections.scss',
})
export class JobProCardComponent {
  private readonly communication = inject(CommunicationService);
  private readonly pros = inject(ProsService);
  protected readonly actions = inject(JobPageActions);

  readonly booking = input.required<BookingDetails>();
  readonly entry = input.required<JobProEntry>();

  protected readonly offersMessage = computed(() => this.entry().offersMessage);

  private readonly allPros = query(() => (this.offersMessage() ? this.pros.all : null));
  private readonly messages = query(() =>
    this.communication.getSharedInbox(
      this.allPros.data()?.find(({ id }) => id === this.entry().pro.id)?.main_team_id,
    ),
  );
  protected readonly numberOfUnreadMessages = computed(
    () => this.messages.data()?.rows.filter(({ is_read }) => !is_read).length,
  );
}
