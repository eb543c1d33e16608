import { isBusyAt, refuseBusy } from '../booking/marketplace.ts';
import { jobsToMove, markReplaced } from '../booking/replacing.ts';
import { nowInMs } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { endRequest } from '../pros/lists.ts';
import { localTime } from '../records/address.ts';
import { updateAutoSchedule } from '../records/auto-schedule.ts';
import { bookings } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { isCancelled, isUnderWay, jobOfBooking, refusePast, timeJob } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { isUnanswered, proRequests, type ProRequest } from '../records/pro-request.ts';
import type { Store, Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { existingPro, releasePros } from './assignment.ts';
import { planKept, replaceOldWork } from './handing-over.ts';
import type { Work } from './new-jobs.ts';
import { createPlan } from './new-plans.ts';
import { chargeAhead, type ChargeOptions } from './payment.ts';
import { startSearch } from './search.ts';

type Needed = 'address_id' | 'homekeeper_id' | 'service_type_key' | 'request_times';

/** Asks one pro to come at one of several times. */
export function requestPro(
  { store }: BackEnd,
  account: number,
  request: Pick<ProRequest, Needed> & Partial<Omit<ProRequest, 'status'>>,
): Stored<ProRequest> {
  existingPro(store, account, request.homekeeper_id);
  if (!request.request_times.some(({ times }) => times.length)) fail(422, 'Please choose a time.');
  return store.create(proRequests, account, {
    frequency: 'once',
    price: null,
    same_day_price: null,
    answers: [],
    replaces: [],
    free_time: store.get(bookings, account, request.replaces?.[0] ?? 0)?.free_time,
    booked_by: null,
    ...request,
    status: 'pending',
  });
}

/**
 * Ends a request once all of its times have passed without a yes, or once the job that it was to replace is done. A
 * later yes would be refused, and the customer may still need a pro on another day.
 */
export const requestsEnd = timedChange({
  kind: proRequests,
  due({ store }, account, request) {
    if (!isUnanswered(request)) return undefined;
    const ends = request.replaces.map((id) =>
      timeJob(store, account, jobOfBooking(store, account, id)).end.toMillis(),
    );
    return Math.min(lastCallOf(store, account, request), ...ends.filter((end) => end > nowInMs()));
  },
  run(backEnd, account, request) {
    const { store } = backEnd;
    if (lastCallOf(store, account, request) <= nowInMs())
      endRequest(backEnd, account, request, 'because its time has passed');
    else if (request.status === 'pending' && comesTooLate(store, account, request))
      endRequest(backEnd, account, request, 'because the job that it was to replace is done');
    // Writing the record makes `due` run again, which finds the next moment.
    else store.update(proRequests, account, request.id, {});
  },
});

function lastCallOf(store: Store, account: number, { address_id, request_times }: ProRequest): number {
  const times = request_times.flatMap(({ date, times }) => times.map((time) => `${date}T${time}`));
  return localTime(store, account, address_id, times.sort().at(-1)).plus({ minutes: 1 }).toMillis();
}

/** Whether another pro has begun the job that this request was to replace, or is on the way there. */
export const comesTooLate = (
  store: Store,
  account: number,
  { replaces, replaced_plan_id }: ProRequest,
): boolean => !replaced_plan_id && replaces.some((id) => isTaken(store, account, id));

function isTaken(store: Store, account: number, booking: number): boolean {
  const job = timeJob(store, account, jobOfBooking(store, account, booking));
  const isLeft =
    isCancelled(job) || job.job_progress === 'having_issues' || !sharesOf(store, account, job).length;
  return !isLeft && (isUnderWay(job) || job.start.toMillis() <= nowInMs());
}

/**
 * The bookings that the requested work replaces, except those whose pro has begun or is on the way. If a whole plan is
 * replaced, these are its present bookings, because the plan has gone on meanwhile.
 */
function replacedNow(store: Store, account: number, { replaces, replaced_plan_id }: ProRequest): number[] {
  const plan = replaced_plan_id ? store.get(plans, account, replaced_plan_id) : undefined;
  if (plan?.state === 'active') return jobsToMove(store, account, plan).map(({ booking_id }) => booking_id);
  return replaces.filter((id) => !isTaken(store, account, id));
}

/** The request, if it has this status. Otherwise the call fails. */
export function findProRequest(
  store: Store,
  account: number,
  id: number,
  status: 'pending' | 'countered',
): Stored<ProRequest> {
  const request = store.get(proRequests, account, id) ?? fail(404, 'This request does not exist any more.');
  if (!isUnanswered(request)) fail(422, 'This request has already been answered.');
  if (request.status !== status) {
    fail(
      422,
      status === 'countered' ? 'The pro has not proposed other times.' : 'The pro has already answered.',
    );
  }
  return request;
}

/** The customer accepts one of the times that the pro has proposed. */
export function acceptProposedTime(
  backEnd: BackEnd,
  account: number,
  { id, date, time }: { id: number; date: string; time: string },
): Work {
  const { store } = backEnd;
  const proposal = findProRequest(store, account, id, 'countered');
  const moving = replacedNow(store, account, proposal).map((id) => jobOfBooking(store, account, id).id);
  refuseBusy(store, account, proposal.homekeeper_id, { ...proposal, date, start_time: time }, moving);
  return bookProRequest(backEnd, account, proposal, { date, time })[0];
}

/** Books one of the request's times: a job, or a plan with its jobs. */
export function bookProRequest(
  backEnd: BackEnd,
  account: number,
  request: Stored<ProRequest>,
  { date, time }: { date: string; time: string },
  options: ChargeOptions = {},
): [Work, ...Work[]] {
  const { store } = backEnd;
  const { address_id, service_type_key, price, same_day_price, answers, keeps, booked_by, homekeeper_id } =
    request;
  if (!request.request_times.some((day) => day.date === date && day.times.includes(time))) {
    fail(422, 'This time was not proposed.');
  }
  refusePast(store, account, { address_id, date, time });
  // Only one time was agreed on, so a plan with several visits a week becomes a weekly plan.
  const frequency = request.frequency.endsWith('_a_week') ? 'every_week' : request.frequency;
  return store.transaction(() => {
    store.update(proRequests, account, request.id, { status: 'accepted' });
    const { replaced_plan_id, free_time } = request;
    const from = replacedNow(store, account, request);
    const [booking_id] = replaced_plan_id ? [] : from;
    markReplaced(store, account, { from, plan_id: replaced_plan_id });
    // Guests may have changed their dates since the pro was asked. The new job gets the free time as it was then, so that
    // auto-schedule sees whether the job has lost its time.
    if (booking_id && free_time) store.update(bookings, account, booking_id, { free_time });
    const work = createPlan(
      backEnd,
      account,
      {
        address_id,
        service_type_key,
        plan_id: planKept(store, account, { booking_id, address_id, service_type_key, keeps }),
        price,
        same_day_price,
        answers,
        keeps,
        booked_by,
      },
      { frequency, starts: [{ date, time, homekeeper_ids: [homekeeper_id] }] },
    );
    const asked = request.request_times.map((day) => day.date);
    replaceOldWork(backEnd, account, { from, to: work, plan_id: replaced_plan_id, asked });
    updateAutoSchedule(store, account, address_id, { needs_new_look: true });
    // The pro only agreed to the first day. If they have other work on a later day, the search for another pro begins.
    for (const { job } of work.slice(1)) {
      if (!isBusyAt(store, account, homekeeper_id, job, [job.id])) continue;
      releasePros(store, account, job);
      startSearch(backEnd, account, { job_id: job.id });
    }
    chargeAhead(backEnd, account, work[0].job, options);
    return work;
  });
}
