import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { giveBack } from '../money/paying.ts';
import { accounts } from '../records/account.ts';
import { bookingOf, bookings, limitsOf, type Booking, type Start, type Window } from '../records/booking.ts';
import { changeJob, findJob, hasPassed, jobs, timeJob, type Job } from '../records/job.ts';
import { quotedPrice, sharesOf } from '../records/job-pro.ts';
import { plans } from '../records/plan.ts';
import { findService } from '../records/service.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import { assignPro, releasePros } from './assignment.ts';
import { paidSharesOf } from './payment.ts';
import { startSearch } from './search.ts';
import { windowFrom } from './times.ts';

/** What is booked. If `plan_id` is missing, the job joins the property's plan of single jobs. Null means no plan. */
export type Order = Pick<Booking, 'address_id' | 'service_type_key'> &
  Partial<Omit<Booking, keyof Window | 'created_at'>>;

export interface Work {
  job: Stored<Job>;
  booking: Stored<Booking>;
}

/** Books a job at a fixed time. The caller checks whether the pros are free, and charges the customer. */
export function createJob(backEnd: BackEnd, account: number, order: Order, start: Start): Work {
  return backEnd.store.transaction(() => {
    const work = addJob(backEnd, account, order, start);
    // Doesn't announce a plan's job that lacks its pro, nor past work of a private pro, which is only noted.
    if (start.homekeeper_ids.length && !hasPassed(timeJob(backEnd.store, account, work.job)))
      announce(backEnd, account, 'booking.scheduled', work.job);
    return work;
  });
}

/** Like `createJob`, but webhooks and workflows don't hear of it. */
export function addJob(backEnd: BackEnd, account: number, order: Order, start: Start): Work {
  return backEnd.store.transaction(() => {
    const window = windowFrom(start.date, start.time, order.service_type_key);
    const work = addWork(backEnd.store, account, order, window);
    for (const homekeeper_id of start.homekeeper_ids) {
      work.job = assignPro(backEnd, account, { job_id: work.job.id, homekeeper_id, rate: start.rate });
    }
    return work;
  });
}

/** Offers a job within a window to the pros on the property's list, round by round. */
export function requestJob(backEnd: BackEnd, account: number, order: Order, window: Window): Work {
  const [from, requested_until] = limitsOf(window);
  if (requested_until <= from) fail(422, 'The latest finish must be after the earliest start.');
  return backEnd.store.transaction(() => {
    const { job, booking } = addWork(backEnd.store, account, order, window, {
      requested_until,
      job_progress: 'request_waiting_reply',
    });
    announce(backEnd, account, 'booking.requested', job);
    return { booking, job: startSearch(backEnd, account, { job_id: job.id }) };
  });
}

/**
 * Offers a job again, within another window: first to its former pros at their price, and then to others at `price`,
 * unless only former pros are wanted. The job keeps its notes and checklist. What was paid goes back until a pro takes
 * the job.
 */
export function requestAgain(
  backEnd: BackEnd,
  account: number,
  { job_id, price, onlyFormerPros }: { job_id: number; price?: number | null; onlyFormerPros?: boolean },
  window: Window,
): Stored<Job> {
  const { store } = backEnd;
  return store.transaction(() => {
    const job = findJob(store, account, job_id);
    const booking = bookingOf(store, account, job);
    const homekeeper_ids = sharesOf(store, account, job).map(({ homekeeper_id }) => homekeeper_id);
    const paid = paidSharesOf(store, account, job);
    // A private pro's place is priced like a platform pro's.
    const agreed = quotedPrice(store, account, job, paid, job.pros_needed - paid.length);
    const previous_offer = homekeeper_ids.length ? { homekeeper_ids, price: agreed } : booking.previous_offer;
    releasePros(store, account, job);
    giveBack(backEnd, account, { purpose: 'job', job_id });
    store.update(bookings, account, job.booking_id, {
      ...window,
      price,
      previous_offer,
      same_day_price: null,
      backup_times: [],
    });
    const moved = changeJob(store, account, job_id, {
      date: window.start_date_no_earlier_than,
      start_time: window.start_time_no_earlier_than,
      requested_until: limitsOf(window)[1],
      job_progress: 'request_waiting_reply',
      is_private: false,
    });
    announce(backEnd, account, 'booking.rescheduled', moved);
    const first = previous_offer?.homekeeper_ids ?? [];
    return startSearch(backEnd, account, { job_id, first, onlyFirst: onlyFormerPros && first.length > 0 });
  });
}

function addWork(store: Store, account: number, order: Order, window: Window, more?: Partial<Job>): Work {
  const { address_id, service_type_key } = order;
  const booking = store.create(bookings, account, {
    address_id,
    service_type_key,
    ...window,
    plan_id: order.plan_id === undefined ? planOfSingleJobs(store, account, order) : order.plan_id,
    free_time: order.free_time ?? null,
    price: order.price ?? null,
    same_day_price: order.same_day_price ?? null,
    answers: order.answers ?? [],
    backup_times: order.backup_times ?? [],
    custom_fields: order.custom_fields ?? {},
    ...(order.checklist_id !== undefined && { checklist_id: order.checklist_id }),
    ...(order.keeps && { keeps: order.keeps }),
    booked_by: order.booked_by ?? null,
    created_at: now(),
  });
  store.update(accounts, platform, account, { first_booking: false });
  const job = store.create(jobs, account, {
    address_id,
    booking_id: booking.id,
    service_type_key,
    date: window.start_date_no_earlier_than,
    start_time: window.start_time_no_earlier_than,
    requested_until: null,
    is_private: false,
    job_progress: 'scheduled',
    pros_needed: findService(service_type_key).pros ?? 1,
    search: null,
    issue: null,
    cancelled_at: null,
    ...more,
  });
  return { job, booking };
}

function planOfSingleJobs(store: Store, account: number, { address_id, service_type_key }: Order): number {
  const plan =
    store
      .where(plans, account, 'address_id', address_id)
      .find((plan) => plan.plan_frequency === 'once' && plan.state === 'active' && !plan.is_replaced) ??
    store.create(plans, account, {
      address_id,
      state: 'active',
      plan_frequency: 'once',
      formatted_plan_with_weekdays_and_times: 'One Time',
      service_type: findService(service_type_key).name,
      team: null,
      is_private: false,
    });
  return plan.id;
}
