import { inject, type Signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { putBack } from '~/core/forms/put-back';
import { Submission } from '~/core/forms/submission';
import { typedOn } from '~/core/forms/typed-on';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import type { ConciergeItem, NewTicketComment } from '~/models/concierge-item';
import { ConciergeApiService } from '../../shared/concierge-api-service';
import { keepEntered } from '~/core/forms/keep-entered';
import { WaitingFiles } from '../../shared/ticket/waiting-files';
import { ticketOf } from '../../shared/tickets';
import { fileNameOf } from './ticket-files';

/** The customer's answer to an item: keeps its text and files and sends them once. Create it where `inject()` works. */
export class TicketReply {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  private readonly steps = new Steps();

  readonly content = new FormControl('', { nonNullable: true, validators: Validators.required });
  readonly submission = new Submission(new FormGroup({ content: this.content }));
  readonly files = new WaitingFiles(this.submission.error);

  constructor(private readonly item: Signal<ConciergeItem | undefined>) {
    keepEntered(this.submission.form);
  }

  /**
   * Sends text and files, and tells whether they arrived. If not, `submission.error` says why, and everything stays.
   */
  async send(): Promise<boolean> {
    const item = this.item();
    const ticket = ticketOf(item);
    if (!item || !ticket) return false;
    const reply = {
      support_ticket_id: item.metadata.support_ticket_id ?? ticket.id,
      content: this.content.value,
      attachments: this.files.keys(),
    };
    try {
      await this.steps.create<unknown>(
        JSON.stringify(reply),
        () => this.conciergeApi.addTicketComment(reply),
        () => this.findArrived(item, reply),
      );
    } catch (error) {
      this.submission.error.set(errorMessage(error));
      return false;
    }
    this.steps.reset();
    this.files.remove(...reply.attachments);
    // Needed if the page was left: then its form no longer clears the parameter.
    this.params.set({ entered: undefined });
    const rest = typedOn(reply.content, this.content.value);
    this.submission.reset();
    putBack(this.content, rest);
    return true;
  }

  /** Finds the reply among the item's comments. `before` is the item before the reply. */
  private async findArrived(before: ConciergeItem, reply: NewTicketComment) {
    const former = ticketOf(before)?.comments?.map(({ id }) => id);
    const item = await this.queries.fetch(this.conciergeApi.getConciergeItemById(before.id), 0);
    this.queries.invalidate(['concierge', 'items']);
    const names = (files: string[] = []) => files.map(fileNameOf).join('/');
    return ticketOf(item)?.comments?.find(
      ({ id, content, attachments }) =>
        !former?.includes(id) &&
        (content ?? '') === reply.content &&
        names(attachments) === names(reply.attachments),
    );
  }
}
