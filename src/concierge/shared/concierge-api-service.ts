import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import type {
  ConciergeComment,
  ConciergeItem,
  ConciergeItemAction,
  ConciergeRule,
  ConciergeSuggestion,
  NewConciergeItem,
  NewTicketComment,
} from '~/models/concierge-item';

/** The parameters are sent in the order in which they are given. */
export type ConciergeItemFilter = Readonly<{
  concierge_item_type_key?: readonly string[];
  not_concierge_item_type_key?: readonly string[];
  address_id?: number | null;
  page?: number;
  per_page?: number;
  is_marked_done?: boolean;
  /** The next two are ISO date-times. */
  created_after?: string | null;
  created_before?: string | null;
}>;

export const COMMENTS_PER_PAGE = 50;

export interface NewCleaningDispute {
  homekeeper_job_id: number;
  cashback_type: 'credit' | 'refund';
  /** A share of the job's cost. */
  percentage: number;
  message: string;
}

/** The customer's opinion of a message that the concierge has written. */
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

  /** Leaves out the items of the platform's Genome system, even if the back end sends them. */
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

  /** Always reads the item anew: the concierge may have answered. */
  getConciergeItemById(id: number): QuerySource<ConciergeItem> {
    return {
      key: ['concierge', 'item', id],
      age: 0,
      fetch: () =>
        this.http.get(
          api`api/v1/customer/concierge-items/${id}?includes=agent_info,recent_comments&comments_limit=${COMMENTS_PER_PAGE}`,
        ),
    };
  }

  /** Page 1 holds the newest comments. */
  async getConciergeItemComments(
    id: number,
    page = 1,
    per_page = COMMENTS_PER_PAGE,
  ): Promise<{ comments: ConciergeComment[]; totalRecords: number }> {
    const { rows, total } = await this.http.getPage<ConciergeComment>(
      api`api/v1/customer/concierge-items/${id}/comments?${{ page, per_page }}`,
    );
    return { comments: rows, totalRecords: total ?? 0 };
  }

  async createConciergeItem(item: NewConciergeItem): Promise<ConciergeItem> {
    const created = await this.http.post<ConciergeItem>('api/v1/customer/concierge-items', item);
    this.queries.invalidate(['concierge']);
    return created;
  }

  /** Creates all items or none. With `issue_report_id`, they are that task's action plan. */
  async createManyConciergeItems(
    concierge_items: NewConciergeItem[],
    issue_report_id?: number,
  ): Promise<void> {
    await this.http.post('api/v1/customer/concierge-items/create-many', {
      concierge_items,
      ...(issue_report_id && { issue_report_id }),
    });
    this.queries.invalidate(['concierge'], ['issue-reports']);
  }

  async updateConciergeItem(id: number, action: ConciergeItemAction): Promise<void> {
    await this.http.post(api`api/v1/customer/concierge-items/${id}/action`, action);
    this.queries.invalidate(['concierge']);
  }

  updateConciergeItemSubject(id: number, subject: string): Promise<void> {
    return this.updateConciergeItem(id, { action_name: 'update_request_data', params: { subject } });
  }

  async closeSupportRequest(id: number): Promise<void> {
    await this.updateConciergeItem(id, { action_name: 'mark_ticket_as_closed' });
    this.queries.remove(['concierge', 'item', id]);
  }

  async addTicketComment(comment: NewTicketComment): Promise<void> {
    await this.http.post('api/v1/customer/support/ticket-comments', comment);
    this.queries.invalidate(['concierge', 'item'], ['concierge', 'items']);
  }

  async submitFeedback(feedback: ActionTakenUserFeedback): Promise<void> {
    await this.http.post('api/v1/customer/action-taken-user-feedbacks', feedback);
  }

  async openDispute(dispute: NewCleaningDispute): Promise<void> {
    await this.http.post('api/v1/customer/cleaning-disputes', dispute);
    this.queries.invalidate(['concierge']);
  }

  async replyDisputeCounter(id: number, action: ConciergeItemAction): Promise<void> {
    const outcome = action.action_name === 'accept_dispute_counter_proposal' ? 'won' : 'lost';
    await settleWrite(
      () => this.updateConciergeItem(id, action),
      async () => (await this.queries.fetch(this.getConciergeItemById(id), 0)).type.endsWith(outcome),
    );
    this.queries.invalidate(['concierge'], ...MONEY);
  }

  getRules(): QuerySource<ConciergeRule[]> {
    return { key: ['concierge', 'rules'], fetch: () => this.http.get('api/v1/customer/concierge-rules') };
  }

  async addRule(description: string): Promise<void> {
    await this.http.post('api/v1/customer/concierge-rules', { description });
    this.queries.invalidate(['concierge', 'rules']);
  }

  async updateRule(id: number, description: string): Promise<void> {
    await this.http.put(api`api/v1/customer/concierge-rules/${id}`, { description });
    this.queries.invalidate(['concierge', 'rules']);
  }

  async deleteRule(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/concierge-rules/${id}`);
    this.queries.invalidate(['concierge', 'rules']);
  }

  getSuggestions(): QuerySource<ConciergeSuggestion[]> {
    return {
      key: ['concierge', 'suggestions'],
      fetch: () => this.http.get('api/v1/customer/concierge-suggestions?not_dismissed=true'),
    };
  }

  async dismissSuggestion(id: number): Promise<void> {
    await this.http.post(api`api/v1/customer/concierge-suggestions/${id}/dismiss`, {});
    this.queries.invalidate(['concierge', 'suggestions']);
  }
}
