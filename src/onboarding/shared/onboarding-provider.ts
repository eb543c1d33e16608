import { Injectable, inject } from '@angular/core';
import { allOrFirstFailure } from '~/core/data/all-or-first-failure';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { AuthState } from '~/core/session/auth-state';
import type { MeRecord } from '~/models/me-record';
import { type OnboardingFlow, stepsOfFlow } from './onboarding-flow';
import type { UserGoal, UserGoalStep } from './user-goal';

/** Older accounts are not offered getting started. */
const OFFERED_SINCE = new Date(2025, 11, 19);
/** The type of the goal for steps that the account has written itself. */
const OWN_STEPS = 'Advanced';
// Not translated: names in the back end.
/** Steps of earlier versions. There is nothing left to do in them. */
const FORMER_STEPS = [
  'Handle Tasks for You',
  'Schedule Automation',
  'Notifications',
  'Restocking Automation',
];

/** How often to try choosing a new account's goals, and how many ms apart. */
const ATTEMPTS = 4;
const PAUSE = 5000;

/**
 * The goals of getting started with their steps. A page that has saved a part of the setup says so here, and awaits
 * this only if it leaves the application next:
 *
 *     await this.pros.addPro(pro);
 *     void this.onboarding.markGoalAsCompleted('addPros');
 */
@Injectable({ providedIn: 'root' })
export class OnboardingProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly authState = inject(AuthState);

  /** All goals, read once for the two sources below. */
  private readonly allGoals: QuerySource<UserGoal[]> = {
    key: ['goals', 'all'],
    fetch: () =>
      this.http.get('api/v1/customer/user-goals?includes=user_goal_type,user_goal_steps,user_goal_type_step'),
    age: 600_000,
  };

  /** The chosen goals. */
  readonly goals: QuerySource<UserGoal[]> = {
    key: ['goals', 'chosen'],
    fetch: async () => {
      const goals = await this.queries.fetch(this.allGoals);
      return goals
        .filter((goal) => goal.chosen && goal.user_goal_type.title !== OWN_STEPS)
        .map((goal) => ({
          ...goal,
          user_goal_steps: goal.user_goal_steps.filter((step) => !FORMER_STEPS.includes(step.title)),
        }));
    },
    age: 600_000,
  };

  /** The steps that the account has added itself. */
  readonly ownSteps: QuerySource<UserGoalStep[]> = {
    key: ['goals', 'own'],
    fetch: async () => {
      const goals = await this.queries.fetch(this.allGoals);
      return goals.find((goal) => goal.user_goal_type.title === OWN_STEPS)?.user_goal_steps ?? [];
    },
    age: 600_000,
  };

  /** Whether this account is offered getting started. */
  isOfferedTo({ customer_account: { account_type, created_at } }: MeRecord): boolean {
    return account_type === 'rental' && new Date(created_at) >= OFFERED_SINCE;
  }

  /** Never rejects and shows nothing: a step that stays open must not look like a failed save. */
  async markGoalAsCompleted(flow: OnboardingFlow): Promise<void> {
    try {
      await this.completeSteps(flow);
    } catch (error) {
      console.error(`The steps of "${flow}" could not be marked as done:`, error);
    }
  }

  /** Like `markGoalAsCompleted`, for pages of getting started. If a step fails, marks the others and then rejects. */
  async completeSteps(flow: OnboardingFlow): Promise<void> {
    if (!this.authState.signedIn()) return;
    const open = stepsOfFlow(await this.queries.fetch(this.goals), flow).filter(
      ({ state }) => state !== 'done',
    );
    if (!open.length) return;
    try {
      await allOrFirstFailure(open.map(({ id }) => this.markStepAsDone(id)));
    } finally {
      this.queries.invalidate(['goals']);
    }
  }

  /** The caller refreshes the goals on the screen. */
  async markStepAsDone(id: number): Promise<void> {
    await this.http.post(api`api/v1/customer/user-goal-steps/${id}/mark-as-done`);
  }

  /** For a new account. Tries again for a while, but never rejects. */
  async chooseAllGoals(): Promise<void> {
    for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
      try {
        const types = await this.http.get<{ id: number }[]>(
          'api/v1/customer/user-goal-types?include=user_goal_type_steps',
        );
        const goals = types.map(({ id }) => ({ user_goal_type_id: id, chosen: true }));
        await this.http.post('api/v1/customer/user-goals/create-many', { user_goals: goals });
        this.queries.invalidate(['goals']);
        return;
      } catch (error) {
        console.error('The goals of the new account could not be chosen:', error);
        if (attempt < ATTEMPTS) await new Promise((resolve) => setTimeout(resolve, PAUSE));
      }
    }
  }
}
