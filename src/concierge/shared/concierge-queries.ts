import { Injectable, inject } from '@angular/core';
import type { PagedSource } from '~/core/data/paged-query';
import type { QuerySource } from '~/core/data/query-client';
import type { ConciergeItem } from '~/models/concierge-item';
import { type ChatSession, sessionOf } from './chat-session';
import { ConciergeApiService } from './concierge-api-service';
import { SUPPORT_REQUESTS, UPSELLS } from './tickets';

export const SESSIONS_KEY = ['concierge', 'sessions'] as const;

const MOST_SESSIONS = 1000;
const UPSELLS_PER_PAGE = 50;

/** The lists made of concierge items. The writes of `ConciergeApiService` keep them fresh. */
@Injectable({ providedIn: 'root' })
export class ConciergeQueries {
  private readonly conciergeApi = inject(ConciergeApiService);

  /** The conversations of the AI chat. */
  sessions(): QuerySource<ChatSession[]> {
    const filter = { ...SUPPORT_REQUESTS, page: 1, per_page: MOST_SESSIONS, is_marked_done: false };
    return {
      key: SESSIONS_KEY,
      fetch: async () => (await this.conciergeApi.getConciergeItems(filter).fetch()).rows.map(sessionOf),
    };
  }

  upsells(): PagedSource<ConciergeItem> {
    return {
      key: ['concierge', 'upsells'],
      perPage: UPSELLS_PER_PAGE,
      fetch: (page) =>
        this.conciergeApi
          .getConciergeItems({ ...UPSELLS, page, per_page: UPSELLS_PER_PAGE, is_marked_done: false })
          .fetch(),
    };
  }
}
