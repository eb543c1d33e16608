import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { JOB_ISSUE } from '~/job/shared/help/job-issue-rules';
import { MessageFeedbackComponent } from '~/messages/shared/message-feedback-component';
import { pastJobPath } from '~/schedule/shared/job-path';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ConciergeApiService } from '../../shared/concierge-api-service';
import { ticketOf } from '../../shared/tickets';
import { isOwn, titleOfType } from '../item-words';
import { ReplyPromiseComponent } from '../ticket/reply-promise-component';
import { TicketCommentComponent } from '../ticket/ticket-comment-component';
import { TicketHeadComponent } from '../ticket/ticket-head-component';
import { TicketStatusComponent } from '../ticket/ticket-status-component';

/** Shows an item as a ticket whose answers can be rated. Parameter: `conciergeItemId`. */
@Component({
  selector: 'app-concierge-message-page',
  imports: [
    ButtonComponent,
    LoadErrorComponent,
    MessageFeedbackComponent,
    PageComponent,
    ReplyPromiseComponent,
    TicketCommentComponent,
    TicketHeadComponent,
    TicketStatusComponent,
    TranslatePipe,
  ],
  templateUrl: './concierge-message-page.html',
  styleUrl: '../requests.scss',
})
export class ConciergeMessagePage {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly navCtrl = inject(CustomNavController);

  private readonly itemId = Number(inject(PageParams).get('conciergeItemId'));
  protected readonly item = query(() => this.conciergeApi.getConciergeItemById(this.itemId));
  protected readonly ticket = computed(() => ticketOf(this.item.data()));
  protected readonly title = computed(() => titleOfType(this.item.data()?.type));
  protected readonly job = computed(() => {
    const item = this.item.data();
    const custom = item?.type === JOB_ISSUE ? item.metadata.custom : undefined;
    if (!custom?.job_id) return null;
    return {
      path: pastJobPath(custom.job_id, custom.privateJob),
      date: formatDateTime(custom.job_datetime, 'MMM d'),
      time: formatDateTime(custom.job_datetime, 'h:mma'),
    };
  });

  protected readonly isOwn = isOwn;
  protected readonly reply = () => this.navCtrl.navigateForward('concierge-reply', { itemId: this.itemId });

  protected goToJobDetails(path: string): void {
    void this.navCtrl.navigateForward(path);
  }
}
