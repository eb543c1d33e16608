import type { ElementRef } from '@angular/core';
import { afterRenderEffect, Component, computed, inject, input, viewChild } from '@angular/core';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ConciergeApiService } from '../../shared/concierge-api-service';
import { WaitingFilesComponent } from '../../shared/ticket/waiting-files-component';
import { ticketOf } from '../../shared/tickets';
import { isOwn } from '../item-words';
import { ReplyPromiseComponent } from '../ticket/reply-promise-component';
import { TicketAttachmentsComponent } from '../ticket/ticket-attachments-component';
import { TicketCommentComponent } from '../ticket/ticket-comment-component';
import { conversationFiles } from '../ticket/ticket-files';
import { TicketHeadComponent } from '../ticket/ticket-head-component';
import { TicketReply } from '../ticket/ticket-reply';

/** An item with its conversation, and the box to answer it. */
@Component({
  selector: 'app-concierge-item-view',
  imports: [
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    ReplyPromiseComponent,
    TextareaComponent,
    TicketAttachmentsComponent,
    TicketCommentComponent,
    TicketHeadComponent,
    WaitingFilesComponent,
  ],
  template: `
    @if (item.data(); as item) {
      <app-ticket-head
        [item]="item"
        [icon]="ticket()?.status === 'closed' ? 'assets/img/done.svg' : 'assets/img/pending.svg'"
      >
        @if (ticket()?.status === 'waiting_on_vesk') {
          <app-reply-promise [type]="item.type" />
        }
      </app-ticket-head>
      @if (ticket(); as ticket) {
        <div class="close">
          @for (comment of ticket.comments; track comment.id) {
            <app-ticket-comment look="chat" [comment]="comment" />
          }
        </div>
        <app-ticket-attachments withPictures [files]="files()" />
        <form #replyForm class="close" [veskForm]="reply.submission">
          <app-waiting-files [files]="reply.files" />
          <vesk-textarea
            label="Reply"
            errorMessage="Please enter a reply."
            attachmentIcon="attach"
            [form]="reply.content"
            [hasAttachment]="reply.files.all().length > 0"
            [leftIconAction]="addAttachment"
            [rightIconAction]="sendReply"
          />
          <vesk-error-message [text]="reply.submission.error() || reloadError()" />
        </form>
      }
    } @else {
      <vesk-load-error [query]="item" />
    }
  `,
  styleUrl: '../requests.scss',
  // Scrolling to the form also shows the margin below it.
  styles: 'form { scroll-margin-bottom: 25px; }',
  host: { class: 'fields' },
})
export class ItemViewComponent {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly replyForm = viewChild<ElementRef<HTMLElement>>('replyForm');

  readonly itemId = input.required<number>();

  protected readonly item = query(() => this.conciergeApi.getConciergeItemById(this.itemId()));
  protected readonly ticket = computed(() => ticketOf(this.item.data()));
  protected readonly files = computed(() => {
    const item = this.item.data();
    return item ? conversationFiles(item) : [];
  });
  /** Says that the conversation could not be read again. Otherwise a sent reply would seem lost. */
  protected readonly reloadError = computed(() => (this.item.error() ? errorMessage(this.item.error()) : ''));
  /** Counts the person's own comments: a new one scrolls the page, but an answer of the team moves nothing. */
  private readonly ownCount = computed(() => this.ticket()?.comments?.filter(isOwn).length);

  protected readonly reply = new TicketReply(this.item.data);
  protected readonly sendReply = async () => {
    if (this.reply.files.all().length || this.reply.submission.check()) await this.reply.send();
  };
  /** Sends a file at once, with the typed text. If this fails, the file waits, and can also be sent without a text. */
  protected readonly addAttachment = async () => {
    if (await this.reply.files.replace()) await this.reply.send();
  };

  constructor() {
    afterRenderEffect(() => {
      this.ownCount();
      const form = this.replyForm()?.nativeElement;
      form?.querySelector('textarea')?.focus({ preventScroll: true });
      form?.scrollIntoView({ behavior: 'smooth', block: 'end' });
    });
  }
}
