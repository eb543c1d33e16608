/** What the account has set out to do. */
export interface UserGoal {
  id: number;
  chosen: boolean;
  /** Where it differs from that of the type. */
  title?: string | null;
  /** "done" once all its steps are. */
  state: string;
  user_goal_type: { id: number | null; title: string };
  user_goal_steps: UserGoalStep[];
  /** Shows how to reach the goal. */
  videoUrl?: string | null;
}

export interface UserGoalStep {
  id: number;
  title: string;
  description: string;
  /** "done", or still open. */
  state: string;
}

export const isDone = ({ state }: Pick<UserGoal | UserGoalStep, 'state'>): boolean => state === 'done';

/** What is left to do stands first; otherwise the order stays. */
export function doneLast<T extends { state: string }>(entries: readonly T[]): T[] {
  return entries.toSorted((one, other) => Number(isDone(one)) - Number(isDone(other)));
}

/** The done share of all steps in whole percent; 0 without any. */
export function goalProgress(goals: readonly UserGoal[]): number {
  const steps = goals.flatMap((goal) => goal.user_goal_steps);
  const done = steps.filter(isDone).length;
  return steps.length ? Math.round((done / steps.length) * 100) : 0;
}
