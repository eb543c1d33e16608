import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ChatSuggestion } from '~/models/chat-suggestion';
import { ScheduleWrites } from '~/schedule/shared/schedule-writes';
import { CommunicationService } from '../shared/communication-service';

/** Carries out or hides what the AI proposes in a conversation. */
@Injectable({ providedIn: 'root' })
export class ChatSuggestionsService {
  private readonly communication = inject(CommunicationService);
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleWrites);

  /** Ignores an error if the room of `roomKey` shows the suggestion as done. */
  async performAISuggestion(suggestion: ChatSuggestion, roomKey?: string): Promise<void> {
    const user_data = userDataOf(suggestion);
    await settleWrite(
      () => this.http.post(api`api/v1/customer/chat-suggestions/${suggestion.id}/perform`, { user_data }),
      async () => !!roomKey && this.isPerformed(suggestion, roomKey),
    );
    this.queries.invalidate(['messages']);
    if (suggestion.data.booking_id) this.schedule.jobsChanged();
  }

  async dismissAISuggestion({ id }: ChatSuggestion): Promise<void> {
    await this.http.post(api`api/v1/customer/chat-suggestions/${id}/hide`, { reason: 'wrong_suggestion' });
    this.queries.invalidate(['messages']);
  }

  generateAISuggestions<Answer>(request: { feature: string; data: object }): Promise<Answer> {
    return this.http.ask('api/v1/customer/ai/trigger-feature', request);
  }

  private async isPerformed({ id }: ChatSuggestion, roomKey: string): Promise<boolean> {
    const { rows } = await this.communication.getProxySharedInbox(roomKey).fetch();
    return rows.some(({ content: { chat_suggestion: one } }) => one?.id === id && one.status === 'performed');
  }
}

function userDataOf({ name, data: { booking_id, new_date, new_start_time } }: ChatSuggestion): object {
  if (name === 'reschedule_booking') return { booking_id, new_date, new_start_time };
  return name === 'cancel_booking' ? { booking_id } : {};
}
