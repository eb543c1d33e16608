import { afterNextRender, Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageLocation } from '~/core/navigation/page-location';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { scheduleText } from '~/maintenance/shared/task-words';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ConciergeApiService } from '../../shared/concierge-api-service';
import { WaitingFilesComponent } from '../../shared/ticket/waiting-files-component';
import { ticketOf } from '../../shared/tickets';
import { TicketCommentComponent } from '../ticket/ticket-comment-component';
import { TicketHeadComponent } from '../ticket/ticket-head-component';
import { TicketReply } from '../ticket/ticket-reply';
import { TicketStatusComponent } from '../ticket/ticket-status-component';

/** Answers an item, mostly a step of a task's action plan, and returns to its opener. Parameter: `itemId`. */
@Component({
  selector: 'app-concierge-reply-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    TextComponent,
    TextareaComponent,
    TicketCommentComponent,
    TicketHeadComponent,
    TicketStatusComponent,
    WaitingFilesComponent,
  ],
  templateUrl: './concierge-reply-page.html',
  styleUrl: '../requests.scss',
  styles: `
    .limited {
      max-height: 540px;
      overflow-y: auto;
    }
    i {
      font-style: italic;
    }
  `,
})
export class ConciergeReplyPage {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly location = inject(PageLocation);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  protected readonly window = inject(WindowService);

  private readonly itemId = Number(this.params.get('itemId'));
  protected readonly item = query(() =>
    this.itemId ? this.conciergeApi.getConciergeItemById(this.itemId) : null,
  );
  protected readonly ticket = computed(() => ticketOf(this.item.data()));
  protected readonly schedule = computed(() => {
    const scheduled = this.item.data()?.metadata.request_data?.scheduled;
    const isFinished = ['completed', 'closed'].includes(this.ticket()?.status ?? '');
    return scheduled && !isFinished && this.window.isDesktopRes ? scheduleText(scheduled) : '';
  });

  protected readonly reply = new TicketReply(this.item.data);
  protected readonly send = async () => {
    if (!this.reply.submission.check() || !(await this.reply.send())) return;
    this.util.showSuccess('Reply sent');
    const hasOpener = this.inPanel() || this.location.behind.length > 0;
    await this.panel.leavePage(this.params, hasOpener ? {} : { backPage: 'concierge' });
  };

  constructor() {
    if (!this.itemId) afterNextRender(() => void this.panel.replacePage(this.params, 'concierge'));
  }
}
