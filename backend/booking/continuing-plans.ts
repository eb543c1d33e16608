import type { BackEnd } from '../http.ts';
import { copyNotes } from '../jobs/handing-over.ts';
import { createJob, requestJob, type Order } from '../jobs/new-jobs.ts';
import { later } from '../jobs/new-plans.ts';
import { startSearch } from '../jobs/search.ts';
import { addDays, todayAt } from '../jobs/times.ts';
import { hasRoomOn } from '../pros/pros-to-ask.ts';
import { addresses, localTime } from '../records/address.ts';
import { bookings, type Booking, type Start, type Window } from '../records/booking.ts';
import { jobPros, prosLacking } from '../records/job-pro.ts';
import { jobOfBooking } from '../records/job.ts';
import { plans, type Plan } from '../records/plan.ts';
import { isBlocked } from '../records/pro.ts';
import { findService } from '../records/service.ts';
import type { Store, Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { isBusyAt } from './marketplace.ts';

/** A plan has jobs for at least so many days ahead. */
const least = 70;

/** Books the next jobs of a plan in time. */
export const plansGoOn = timedChange({
  kind: plans,
  due({ store }, account, plan) {
    if (plan.state !== 'active' || !plan.next) return undefined;
    const [first] = plan.next.starts.map(dateOf).sort();
    return first ? localTime(store, account, plan.address_id, addDays(first, -least)).toMillis() : undefined;
  },
  run: continuePlan,
});

function continuePlan(backEnd: BackEnd, account: number, plan: Stored<Plan>): void {
  const { store } = backEnd;
  const property = store.get(addresses, account, plan.address_id);
  // New jobs copy the farthest one: people mostly change near jobs, so it has the settings of the whole plan.
  const pattern = bookingsOf(store, account, plan).at(-1);
  if (!property || !pattern || !plan.next) return;
  const { starts, days } = plan.next;
  const today = todayAt(property);
  let due = starts;
  while (due.some((start) => dateOf(start) <= addDays(today, least))) {
    for (const start of due) bookNext(backEnd, account, pattern, start, today);
    due = due.map((start) => later(start, days));
  }
  if (due !== starts) store.update(plans, account, plan.id, { next: { starts: due, days } });
}

const dateOf = (start: Start | Window): string =>
  'date' in start ? start.date : start.start_date_no_earlier_than;

/** The bookings with the plan's own service, the earliest first. */
const bookingsOf = (store: Store, account: number, plan: Stored<Plan>): Stored<Booking>[] =>
  store
    .where(bookings, account, 'plan_id', plan.id)
    .filter((booking) => findService(booking.service_type_key).name === plan.service_type)
    .sort((a, b) => a.start_date_no_earlier_than.localeCompare(b.start_date_no_earlier_than));

function bookNext(
  backEnd: BackEnd,
  account: number,
  pattern: Stored<Booking>,
  start: Start | Window,
  today: string,
): void {
  const { store } = backEnd;
  const homekeeper_ids = 'date' in start ? whoCanCome(store, account, pattern, start) : [];
  // Skips a job for today or earlier that lacks a pro: no search begins so late.
  const { pros = 1 } = findService(pattern.service_type_key);
  if (dateOf(start) <= today && homekeeper_ids.length < pros) return;
  const order: Order = { ...pattern, backup_times: [] };
  // The plan keeps the agreed price, even if a private pro has a new one.
  const agreed = store
    .where(jobPros, account, 'job_id', jobOfBooking(store, account, pattern.id).id)
    .find(({ homekeeper_id }) => homekeeper_ids.includes(homekeeper_id));
  const { job, booking } =
    'date' in start
      ? createJob(backEnd, account, order, { ...start, homekeeper_ids, rate: agreed?.rate })
      : requestJob(backEnd, account, order, start);
  copyNotes(store, account, pattern.id, booking);
  if (!job.search && prosLacking(store, account, job)) startSearch(backEnd, account, { job_id: job.id });
}

/** The plan's pros who can still come at this time. */
function whoCanCome(
  store: Store,
  account: number,
  order: Order,
  { date, time, homekeeper_ids }: Start,
): number[] {
  const work = { ...order, date, start_time: time };
  return homekeeper_ids.filter(
    (id) =>
      hasRoomOn(store, account, id, date) &&
      !isBlocked(store, account, id) &&
      !isBusyAt(store, account, id, work),
  );
}
