import { fail, type BackEnd } from '../http.ts';
import type { Start, Window } from '../records/booking.ts';
import { plans, type Frequency, type Plan } from '../records/plan.ts';
import { findPro } from '../records/pro.ts';
import { findService } from '../records/service.ts';
import type { Stored } from '../store.ts';
import { createJob, requestJob, type Order, type Work } from './new-jobs.ts';
import { addDays, clockText, wallClock } from './times.ts';

/** For how many days a new plan has jobs. */
const reach = 84;

const rhythms: Record<Exclude<Frequency, 'once'>, { days: number; starts: number; text: string }> = {
  every_day: { days: 1, starts: 1, text: 'Every day' },
  every_week: { days: 7, starts: 1, text: 'Every week' },
  twice_a_week: { days: 7, starts: 2, text: 'Twice a week' },
  thrice_a_week: { days: 7, starts: 3, text: 'Three times a week' },
  every_other_week: { days: 14, starts: 1, text: 'Every other week' },
  every_four_weeks: { days: 28, starts: 1, text: 'Every four weeks' },
};

/** How many start times a plan needs: one for each of its weekdays, but only one for a daily plan. */
export const startsNeeded = (frequency: Frequency): number =>
  frequency === 'once' ? 1 : rhythms[frequency].starts;

/** How many days after each of its starts a plan has jobs: for a weekly plan 0, 7, 14 … */
export function offsetsOf(frequency: Frequency): number[] {
  if (frequency === 'once') return [0];
  const { days } = rhythms[frequency];
  return Array.from({ length: reach / days }, (_, round) => round * days);
}

export interface Recurrence {
  frequency: Frequency;
  /** The first job on each weekday: a fixed start, or the window of a request. */
  starts: (Start | Window)[];
}

/**
 * Books a plan with its coming jobs, and returns them, the earliest first. "once" books one job, which may belong to
 * the plan that the order names.
 */
export function createPlan(
  backEnd: BackEnd,
  account: number,
  order: Order,
  { frequency, starts }: Recurrence,
): [Work, ...Work[]] {
  const needed = startsNeeded(frequency);
  if (starts.length !== needed)
    fail(422, needed > 1 ? `Please choose ${needed} times.` : 'Please choose one time.');

  return backEnd.store.transaction(() => {
    const planned: Order =
      frequency === 'once'
        ? order
        : { ...order, plan_id: addPlan(backEnd, account, order, frequency, starts).id };
    return offsetsOf(frequency)
      .flatMap((offset) => starts.map((start) => later(start, offset)))
      .sort((a, b) => beginning(a).join().localeCompare(beginning(b).join()))
      .map((start) =>
        'date' in start
          ? createJob(backEnd, account, planned, start)
          : requestJob(backEnd, account, planned, start),
      ) as [Work, ...Work[]];
  });
}

const beginning = (start: Start | Window): [date: string, time: string] =>
  'date' in start
    ? [start.date, start.time]
    : [start.start_date_no_earlier_than, start.start_time_no_earlier_than];

export const later = (start: Start | Window, days: number): Start | Window =>
  'date' in start
    ? { ...start, date: addDays(start.date, days) }
    : {
        start_date_no_earlier_than: addDays(start.start_date_no_earlier_than, days),
        start_time_no_earlier_than: start.start_time_no_earlier_than,
        end_date_no_later_than: addDays(start.end_date_no_later_than, days),
        end_time_no_later_than: start.end_time_no_later_than,
      };

function addPlan(
  { store }: BackEnd,
  account: number,
  { address_id, service_type_key }: Order,
  frequency: keyof typeof rhythms,
  starts: (Start | Window)[],
): Stored<Plan> {
  const [proId] = starts.flatMap((start) => ('date' in start ? start.homekeeper_ids : []));
  const pro = proId === undefined ? undefined : findPro(store, account, proId);
  const times = starts.map(beginning).map(([date, time]) => {
    const weekday = frequency === 'every_day' ? '' : `on ${wallClock(date).toFormat('cccc')} `;
    return `${weekday}at ${clockText(time)}`;
  });
  return store.create(plans, account, {
    address_id,
    state: 'active',
    plan_frequency: frequency,
    formatted_plan_with_weekdays_and_times: `${rhythms[frequency].text} ${times.join(' and ')}`,
    service_type: findService(service_type_key).name,
    team: pro?.is_private ? { id: pro.main_team_id, name: pro.team_name, owner: { id: pro.id } } : null,
    is_private: pro?.is_private ?? false,
    next: { starts: starts.map((start) => later(start, reach)), days: rhythms[frequency].days },
  });
}
