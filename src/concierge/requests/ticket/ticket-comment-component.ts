import { Component, computed, input } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import type { ConciergeComment } from '~/models/concierge-item';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { MarkdownComponent } from '~/ui-kit/layout/markdown/markdown-component';
import { isOwn, localMoment } from '../item-words';
import { TicketAttachmentsComponent } from './ticket-attachments-component';

/** A comment of a ticket, with the component's content at the foot. */
@Component({
  selector: 'app-ticket-comment',
  imports: [
    CardComponent,
    ImageComponent,
    InitialsIconComponent,
    MarkdownComponent,
    TicketAttachmentsComponent,
  ],
  template: `
    @let said = comment();
    <vesk-card>
      <article class="close">
        <header>
          @if (look() === 'chat') {
            @if (isOwn()) {
              <vesk-initials-icon size="small" [fullName]="fullName()" />
            } @else {
              <vesk-image class="no-margin" width="24" src="assets/img/concierge.svg" />
            }
          }
          <b class="body-inline">{{ author() }}</b>
          <time class="small-helper-inline" [dateTime]="said.created_at">{{ time() }}</time>
        </header>
        @if (said.content) {
          <vesk-markdown [markdownContent]="said.content" />
        }
        @if (look() === 'letter') {
          <app-ticket-attachments [files]="said.attachments" />
        }
        <ng-content />
      </article>
    </vesk-card>
  `,
  styleUrl: '../requests.scss',
  styles: `
    article {
      overflow-wrap: anywhere;
    }
    header {
      display: flex;
      align-items: center;
      gap: 8px;
    }
    time {
      flex: none;
      margin-left: auto;
    }
  `,
})
export class TicketCommentComponent {
  readonly comment = input.required<ConciergeComment>();
  /**
   * "chat" shows faces and names, and leaves the files to the chat's end. "letter" says "You" and lists the comment's
   * files.
   */
  readonly look = input<'letter' | 'chat'>('letter');

  protected readonly isOwn = computed(() => isOwn(this.comment()));
  protected readonly time = computed(() => localMoment(this.comment().created_at));
  protected readonly fullName = computed(() =>
    [this.comment().user_first_name, this.comment().user_last_name].filter(Boolean).join(' '),
  );
  protected readonly author = computed(() => {
    if (!this.isOwn()) return translate('VESK Concierge');
    return this.look() === 'chat' ? this.comment().user_first_name : translate('You');
  });
}
