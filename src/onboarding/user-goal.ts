/** What the account has set out to do. */
export interface UserGoal {
  id: number;
  chosen: boolean;
  /** "done" once all its steps are. */
  state: string;
  user_goal_type: { id: number | null; title: string };
  user_goal_steps: UserGoalStep[];
}

export interface UserGoalStep {
  id: number;
  title: string;
  description: string;
  /** "done", or still open. */
  state: string;
}

/** The done share of all steps in whole percent; 0 without any. */
export function goalProgress(goals: readonly UserGoal[]): number {
  const steps = goals.flatMap((goal) => goal.user_goal_steps);
  const done = steps.filter((step) => step.state === 'done').length;
  return steps.length ? Math.round((done / steps.length) * 100) : 0;
}
