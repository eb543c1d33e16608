import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import type { ConciergeItem, ConciergeItemAction, NewConciergeItem } from '~/models/concierge-item';

export type ConciergeItemFilter = Readonly<{ is_marked_done?: boolean; page?: number; per_page?: number }>;

export interface NewCleaningDispute {
  homekeeper_job_id: number;
  cashback_type: 'credit' | 'refund';
  /** Of the job's cost. */
  percentage: number;
  message: string;
}

/** What the customer thinks of something that the concierge has written. */
export interface ActionTakenUserFeedback {
  action_taken_key: 'chat_room_message_sent';
  /** The id of the message. */
  action_object_id: number;
  feedback_status: 'approved' | 'rejected';
  feedback_text?: string;
}

@Injectable({ providedIn: 'root' })
export class ConciergeApiService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** Never with the items of the platform's Genome system, even when the back end sends them. */
  getConciergeItems(filter: ConciergeItemFilter = {}): QuerySource<ListPage<ConciergeItem>> {
    const wanted = { visible: true, ...filter, not_created_by: 'Genome' };
    return {
      key: ['concierge', 'items', filter],
      fetch: async () => {
        const page = await this.http.getPage<ConciergeItem>(api`api/v1/customer/concierge-items?${wanted}`);
        return { ...page, rows: page.rows.filter(({ created_by }) => created_by !== 'Genome') };
      },
    };
  }

  getConciergeItemById(id: number): QuerySource<ConciergeItem> {
    return {
      key: ['concierge', 'item', id],
      fetch: () =>
        this.http.get(
          api`api/v1/customer/concierge-items/${id}?includes=agent_info,recent_comments&comments_limit=50`,
        ),
    };
  }

  async createConciergeItem(item: NewConciergeItem): Promise<ConciergeItem> {
    const created = await this.http.post<ConciergeItem>('api/v1/customer/concierge-items', item);
    this.queries.invalidate(['concierge']);
    return created;
  }

  async updateConciergeItem(id: number, action: ConciergeItemAction): Promise<void> {
    await this.http.post(api`api/v1/customer/concierge-items/${id}/action`, action);
    this.queries.invalidate(['concierge']);
  }

  async submitFeedback(feedback: ActionTakenUserFeedback): Promise<void> {
    await this.http.post('api/v1/customer/action-taken-user-feedbacks', feedback);
  }

  async openDispute(dispute: NewCleaningDispute): Promise<void> {
    await this.http.post('api/v1/customer/cleaning-disputes', dispute);
    this.queries.invalidate(['concierge']);
  }

  async replyDisputeCounter(id: number, action: ConciergeItemAction): Promise<void> {
    await this.updateConciergeItem(id, action);
    this.queries.invalidate(...MONEY);
  }
}
