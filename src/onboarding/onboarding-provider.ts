import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import type { MeRecord } from '~/models/me-record';
import type { UserGoal } from './user-goal';

/** Who came earlier knows the way around. */
const OFFERED_SINCE = new Date(2025, 11, 19);
/** The type of the goal that holds the steps which the account wrote itself. */
const OWN_STEPS = 'Advanced';
/** Steps of earlier versions, for which there is nothing to do any more. */
const FORMER_STEPS = [
  'Handle Tasks for You',
  'Schedule Automation',
  'Notifications',
  'Restocking Automation',
];

/** The goals of getting started, each with its steps. Who finishes a step invalidates `goals.key`. */
@Injectable({ providedIn: 'root' })
export class OnboardingProvider {
  private readonly http = inject(HttpClientService);

  /** The chosen goals. */
  readonly goals: QuerySource<UserGoal[]> = {
    key: ['goals'],
    fetch: async () => {
      const goals = await this.http.get<UserGoal[]>(
        'api/v1/customer/user-goals?includes=user_goal_type,user_goal_steps,user_goal_type_step',
      );
      return goals
        .filter((goal) => goal.chosen && goal.user_goal_type.title !== OWN_STEPS)
        .map((goal) => ({
          ...goal,
          user_goal_steps: goal.user_goal_steps.filter((step) => !FORMER_STEPS.includes(step.title)),
        }));
    },
    age: 600_000,
  };

  /** Whether getting started is there for this account. */
  isOfferedTo({ customer_account: { account_type, created_at } }: MeRecord): boolean {
    return account_type === 'rental' && new Date(created_at) >= OFFERED_SINCE;
  }
}
