/** A series of jobs at a property. */
export interface Plan {
  id: number;
  /** "once", or how often the jobs repeat. */
  plan_frequency: string;
  /** A text with the frequency, weekdays and times. */
  formatted_plan_with_weekdays_and_times: string;
  /** Whether one of the account's own pros does the jobs. */
  is_private: boolean;
  /** Null while pros of the marketplace do the jobs. */
  team: { name: string; owner: { id: number } } | null;
}

/** The single jobs of a property share a plan too. */
export const isRecurring = ({ plan_frequency }: Pick<Plan, 'plan_frequency'>): boolean =>
  plan_frequency !== 'once';
