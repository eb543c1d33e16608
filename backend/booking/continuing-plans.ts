import type { BackEnd } from '../http.ts';
import { copyNotes } from '../jobs/handing-over.ts';
import { createJob, requestJob, type Order, type Start } from '../jobs/new-jobs.ts';
import { later } from '../jobs/new-plans.ts';
import { startSearch } from '../jobs/search.ts';
import { addDays, now, todayAt } from '../jobs/times.ts';
import { hasRoomOn } from '../pros/pros-to-ask.ts';
import { accounts } from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { bookings, type Booking, type Window } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { plans, type Plan } from '../records/plan.ts';
import { isBlocked } from '../records/pro.ts';
import { findService } from '../records/service.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { spanOfJob, workOn } from './marketplace.ts';

/** How many days ahead a plan has its jobs at least. */
const least = 70;

/** Books what comes next in the account's plans. */
export function continuePlans(backEnd: BackEnd, account: number): void {
  for (const plan of backEnd.store.list(plans, account)) {
    if (plan.state === 'active' && plan.next) continuePlan(backEnd, account, plan, plan.next);
  }
}

function continuePlan(
  backEnd: BackEnd,
  account: number,
  plan: Stored<Plan>,
  { starts, days }: NonNullable<Plan['next']>,
): void {
  const { store } = backEnd;
  const property = store.get(addresses, account, plan.address_id);
  const pattern = lastBooking(store, account, plan);
  if (!property || !pattern) return;
  const today = todayAt(property);
  let due = starts;
  while (due.some((start) => dateOf(start) <= addDays(today, least))) {
    // Days that have passed while nobody used the account stay without a job.
    for (const start of due.filter((one) => dateOf(one) > today)) bookNext(backEnd, account, pattern, start);
    due = due.map((start) => later(start, days));
  }
  if (due !== starts) store.update(plans, account, plan.id, { next: { starts: due, days } });
}

const dateOf = (start: Start | Window): string =>
  'date' in start ? start.date : start.start_date_no_earlier_than;

/** What was set for a single job stands on the near ones, so the farthest tells what holds for all. */
function lastBooking(store: Store, account: number, plan: Stored<Plan>): Stored<Booking> | undefined {
  return store
    .where(bookings, account, 'address_id', plan.address_id)
    .filter((one) => one.plan_id === plan.id && findService(one.service_type_key).name === plan.service_type)
    .sort((a, b) => a.start_date_no_earlier_than.localeCompare(b.start_date_no_earlier_than))
    .at(-1);
}

function bookNext(backEnd: BackEnd, account: number, pattern: Stored<Booking>, start: Start | Window): void {
  const { store } = backEnd;
  const order: Order = { ...pattern, backup_times: [], created_at: now() };
  const { job, booking } =
    'date' in start
      ? createJob(backEnd, account, order, {
          ...start,
          homekeeper_ids: whoCanCome(store, account, order, start),
        })
      : requestJob(backEnd, account, order, start);
  copyNotes(store, account, pattern.id, booking);
  const lacksPro = !job.search && sharesOf(store, account, job).length < job.pros_needed;
  if (lacksPro) startSearch(backEnd, account, { job_id: job.id });
}

/** Those of the plan's pros who are still there for it, and have no other work then. */
function whoCanCome(
  store: Store,
  account: number,
  order: Order,
  { date, time, homekeeper_ids }: Start,
): number[] {
  const [from, to] = spanOfJob({ service_type_key: order.service_type_key, date, start_time: time });
  return homekeeper_ids.filter(
    (id) =>
      hasRoomOn(store, account, id, date) &&
      !isBlocked(store, account, id) &&
      !workOn(store, store.ids(accounts, platform), id, date).some(
        ([begin, end]) => begin < to && from < end,
      ),
  );
}
