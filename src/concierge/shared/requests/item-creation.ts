import { inject } from '@angular/core';
import { DateTime } from 'luxon';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import type { ConciergeItem, NewConciergeItem } from '~/models/concierge-item';
import { listOf } from '../../requests/item-words';
import { ConciergeApiService } from '../concierge-api-service';
import { ticketOf } from '../tickets';

/** How far back to look for a sent item: an older one with the same words was another request. */
const RECENT = { hours: 1 };

/** Sends a new item once, even if an answer is lost and the person presses again. Create it where `inject()` works. */
export class ItemCreation {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly queries = inject(QueryClient);
  private readonly steps = new Steps();

  async send(item: NewConciergeItem): Promise<ConciergeItem> {
    const { subject, body, attachments } = item.data;
    const created = await this.steps.create(
      JSON.stringify([item.type, subject, body, attachments]),
      () => this.conciergeApi.createConciergeItem(item),
      () => this.findArrived(item),
    );
    this.steps.reset();
    return created;
  }

  private async findArrived({ type, data }: NewConciergeItem): Promise<ConciergeItem | undefined> {
    const created_after = DateTime.now().minus(RECENT).toISO();
    const { rows } = await this.conciergeApi.getConciergeItems({ ...listOf(type), created_after }).fetch();
    const arrived = rows.find((item) => {
      const { request_data } = item.metadata;
      const said = ticketOf(item)?.comments;
      return (
        item.type === type &&
        request_data?.subject.trim() === data.subject.trim() &&
        request_data.body === data.body &&
        // The same words with another file are another request.
        (!said || data.attachments.every((key) => said[0]?.attachments?.some((file) => file.includes(key))))
      );
    });
    if (arrived) this.queries.invalidate(['concierge']);
    return arrived;
  }
}
