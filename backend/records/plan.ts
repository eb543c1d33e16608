import { kind, type Reader, type Store, type Stored } from '../store.ts';
import { bookings, type Start, type Window } from './booking.ts';
import { hasPassed, isCancelled, jobs, timeJob, type TimedJob } from './job.ts';

export const frequencies = [
  'once',
  'every_day',
  'every_week',
  'twice_a_week',
  'thrice_a_week',
  'every_other_week',
  'every_four_weeks',
] as const;
export type Frequency = (typeof frequencies)[number];

/** Work that is done again and again. All single jobs of a property share one plan with the frequency "once". */
export interface Plan {
  address_id: number;
  state: 'active' | 'cancelled';
  plan_frequency: Frequency;
  formatted_plan_with_weekdays_and_times: string;
  service_type: string;
  /** Null if pros of the platform do the work. */
  team: { id: number; name: string; owner: { id: number } } | null;
  is_private: boolean;
  /** Whether other work has replaced the plan. */
  is_replaced?: boolean;
  /** The first jobs that are not booked yet. They repeat every `days` days. */
  next?: { starts: (Start | Window)[]; days: number };
}

export const plans = kind<Plan>('plan');

/** The plan's jobs that are neither over nor cancelled, the earliest first. */
export function comingJobsOf(store: Store, account: number, plan: Stored<Plan>): TimedJob[] {
  const ids = new Set(store.where(bookings, account, 'plan_id', plan.id).map(({ id }) => id));
  return store
    .where(jobs, account, 'address_id', plan.address_id)
    .filter((job) => ids.has(job.booking_id) && !isCancelled(job))
    .map((job) => timeJob(store, account, job))
    .filter((job) => !hasPassed(job))
    .sort((a, b) => a.start.toMillis() - b.start.toMillis());
}

/** The active plans at a property: first the recurring ones, then the plan of single jobs if one is still to come. */
export function plansAt(session: Reader, property: number): Stored<Plan>[] {
  const active = session.at(property, plans).filter(({ state }) => state === 'active');
  const { recurring = [], once = [] } = Object.groupBy(active, (plan) =>
    plan.plan_frequency === 'once' ? 'once' : 'recurring',
  );
  return [
    ...recurring,
    ...once.filter((plan) => comingJobsOf(session.store, session.account.id, plan).length),
  ];
}
