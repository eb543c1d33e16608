import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { isUnanswered } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import type { MaintenanceSuggestion } from '~/models/maintenance-suggestion';

export type AcceptAs = 'one_time' | 'recurring';

/** The upkeep that the back end proposes for the account's properties. */
@Injectable({ providedIn: 'root' })
export class MaintenanceSuggestionsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** Answers that got no reply. If any other suggestion is gone, somebody else has answered it. */
  private readonly unanswered = new Map<number, 'accept' | 'reject'>();

  readonly maintenanceSuggestions: QuerySource<MaintenanceSuggestion[]> = {
    key: ['maintenance-suggestions'],
    fetch: () => this.http.get('api/v1/customer/maintenance-suggestions'),
  };

  async acceptSuggestion(id: number, accept_as: AcceptAs): Promise<void> {
    await this.answer(id, 'accept', { accept_as });
    this.queries.invalidate(['issue-reports'], ['maintenance-plans']);
  }

  rejectSuggestion(id: number): Promise<void> {
    return this.answer(id, 'reject', {});
  }

  private async answer(id: number, how: 'accept' | 'reject', body: object): Promise<void> {
    await settleWrite(
      async () => {
        try {
          await this.http.post(api`api/v1/customer/maintenance-suggestions/${id}/${how}`, body);
        } catch (error) {
          if (isUnanswered(error)) this.unanswered.set(id, how);
          throw error;
        }
      },
      async () => {
        const waiting = await this.queries.fetch(this.maintenanceSuggestions, 0);
        return waiting.every((suggestion) => suggestion.id !== id) && this.unanswered.get(id) === how;
      },
    );
    this.drop(id);
  }

  private drop(answered: number): void {
    const { key } = this.maintenanceSuggestions;
    const left = this.queries.get<MaintenanceSuggestion[]>(key)?.filter(({ id }) => id !== answered);
    if (left) this.queries.set(key, left);
  }
}
