import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ChatSuggestion } from '~/models/chat-suggestion';
import { ScheduleWrites } from '~/schedule/schedule-writes';

/** Carries out or hides what the AI proposes in a conversation. */
@Injectable({ providedIn: 'root' })
export class ChatSuggestionsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleWrites);

  async performAISuggestion(suggestion: ChatSuggestion): Promise<void> {
    await this.http.post(api`api/v1/customer/chat-suggestions/${suggestion.id}/perform`, {
      user_data: userDataOf(suggestion),
    });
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
}

function userDataOf({ name, data: { booking_id, new_date, new_start_time } }: ChatSuggestion): object {
  if (name === 'reschedule_booking') return { booking_id, new_date, new_start_time };
  return name === 'cancel_booking' ? { booking_id } : {};
}
