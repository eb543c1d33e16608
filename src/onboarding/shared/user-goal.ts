/** A goal of the account in getting started. */
export interface UserGoal {
  id: number;
  chosen: boolean;
  /** The title, if it differs from that of the goal's type. */
  title?: string | null;
  /** "done" once all steps of the goal are. */
  state: string;
  user_goal_type: { id: number | null; title: string };
  user_goal_steps: UserGoalStep[];
  /** A video that shows how to reach the goal. */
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

/** Moves entries that are done to the end. Otherwise the order stays. */
export function doneLast<T extends { state: string }>(entries: readonly T[]): T[] {
  return entries.toSorted((one, other) => Number(isDone(one)) - Number(isDone(other)));
}

/** How much of all steps is done, in whole percent. 0 without steps. */
export function goalProgress(goals: readonly UserGoal[]): number {
  const steps = goals.flatMap((goal) => goal.user_goal_steps);
  const done = steps.filter(isDone).length;
  return steps.length ? Math.round((done / steps.length) * 100) : 0;
}
