import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { EventsService } from '~/core/events/events-service';
import { HttpClientService } from '~/core/http/http-client-service';

const ATTEMPTS = 4;
const PAUSE = 5000;

/** What an account sets out to do when it gets started. */
@Injectable({ providedIn: 'root' })
export class GoalChoiceService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly events = inject(EventsService);

  /** For a new account. Nobody waits for it: it tries again for a while, and gives up in silence. */
  async chooseAll(): Promise<void> {
    for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
      try {
        const types = await this.http.get<{ id: number }[]>(
          'api/v1/customer/user-goal-types?include=user_goal_type_steps',
        );
        const goals = types.map(({ id }) => ({ user_goal_type_id: id, chosen: true }));
        await this.http.post('api/v1/customer/user-goals/create-many', { user_goals: goals });
        localStorage.setItem('showOnboarding', 'true');
        this.queries.invalidate(['goals']);
        this.events.publish('goals:updated');
        return;
      } catch (error) {
        console.error('The goals of the new account could not be chosen:', error);
        await new Promise((resolve) => setTimeout(resolve, PAUSE));
      }
    }
  }
}
