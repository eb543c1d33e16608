import { Injectable, inject, signal } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { keepLocally } from '~/core/storage/keep-locally';
import { OnboardingProvider } from '../shared/onboarding-provider';
import { type UserGoalStep, isDone } from '../shared/user-goal';

const EXPANDED_GOAL = 'onboarding_expanded_goal_id';

/** For the page of the goals. Other pages mark steps as done through `OnboardingProvider`. */
@Injectable({ providedIn: 'root' })
export class GoalsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly expanded = signal(Number(localStorage.getItem(EXPANDED_GOAL)) || null);

  /** The goal whose steps are shown. Each device keeps its own. */
  readonly expandedGoalId = this.expanded.asReadonly();

  expandGoal(id: number | null): void {
    keepLocally(EXPANDED_GOAL, id);
    this.expanded.set(id);
  }

  /** Reads the goals anew: the step may have been finished in another window. */
  async isStillOpen({ id }: UserGoalStep): Promise<boolean> {
    await this.queries.refresh(['goals']);
    const goals = await this.queries.fetch(this.onboarding.goals);
    const step = goals.flatMap((goal) => goal.user_goal_steps).find((other) => other.id === id);
    return !!step && !isDone(step);
  }

  async updateChosenGoal(id: number, chosen: boolean): Promise<void> {
    await this.http.put(api`api/v1/customer/user-goals/${id}`, { chosen });
    this.queries.invalidate(['goals']);
  }

  /** Adds a step of the account's own. */
  async createAdvancedStep(description: string): Promise<unknown> {
    const step = { title: 'Advanced', description };
    const answer = await this.http.post('api/v1/customer/user-goal-steps/advanced', step);
    await this.queries.refresh(['goals']);
    return answer;
  }

  /** An open step with this description, as the back end has it now. */
  async findAdvancedStep(description: string): Promise<UserGoalStep | undefined> {
    await this.queries.refresh(['goals']);
    const steps = await this.queries.fetch(this.onboarding.ownSteps);
    return steps.find((step) => step.description === description && !isDone(step));
  }

  async markAdvancedStepAsDone(id: number): Promise<void> {
    await this.onboarding.markStepAsDone(id);
    await this.queries.refresh(['goals']);
  }
}
