import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { thankInviter } from '../money/invitations.ts';
import { endRequest, welcomePro } from '../pros/lists.ts';
import { addresses } from '../records/address.ts';
import { updateAutoSchedule } from '../records/auto-schedule.ts';
import { bids, bidsOf } from '../records/bid.ts';
import { bookingOf, bookings, forgetFreeTime } from '../records/booking.ts';
import { hasHadPro, jobPros, prosLacking, sharesOf, type JobPro } from '../records/job-pro.ts';
import {
  changeJob,
  findJob,
  findOpenJob,
  isCancelled,
  jobOfBooking,
  lateStart,
  nextStart,
  type Job,
} from '../records/job.ts';
import { isForJob, isUnanswered, proRequests, type ProRequest } from '../records/pro-request.ts';
import { findPro, pros, refuseBlocked, type Pro } from '../records/pro.ts';
import { endedStep, searchSteps, stepsOf } from '../records/search-step.ts';
import { findService } from '../records/service.ts';
import { serviceOf } from '../records/team-service.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import {
  chargeAgreed,
  chargeAhead,
  chargeJob,
  paidSharesOf,
  returnExcess,
  type ChargeOptions,
} from './payment.ts';

export interface Assignment {
  job_id: number;
  homekeeper_id: number;
}

type Deal = Assignment & Pick<JobPro, 'rate'>;

export const existingPro = (store: Store, account: number, id: number): Stored<Pro> =>
  findPro(store, account, id) ?? fail(422, 'This pro does not exist any more.');

/** Gives a pro a free place in a job. Once all places are taken, the search ends. */
export function assignPro(
  { store }: BackEnd,
  account: number,
  { job_id, homekeeper_id, ...agreed }: Deal,
): Stored<Job> {
  return store.transaction(() => {
    const job = findJob(store, account, job_id);
    const pro = existingPro(store, account, homekeeper_id);
    const others = sharesOf(store, account, job);
    if (others.some((share) => share.homekeeper_id === pro.id)) return job;
    refuseBlocked(store, account, pro);
    if (!prosLacking(store, account, job)) fail(422, 'This job already has its pro.');

    const { rate = ownRate(store, account, { ...job, homekeeper_id }) } = agreed;
    store.create(jobPros, account, {
      address_id: job.address_id,
      job_id,
      homekeeper_id,
      left: null,
      ...(rate !== undefined && { rate }),
      reported_minutes: null,
      feedback_type: null,
    });
    if (store.get(pros, platform, pro.id)) {
      const list = {
        address_id: job.address_id,
        service_type_id: findService(job.service_type_key).category.id,
      };
      welcomePro(store, account, list, pro);
    }
    const turn = stepsOf(store, account, job).find(
      (step) => step.homekeeper_id === pro.id && !step.resolved_at,
    );
    if (turn) store.update(searchSteps, account, turn.id, { type: 'accepted', resolved_at: now() });
    const { id, previous_offer } = bookingOf(store, account, job);
    const price = previous_offer?.homekeeper_ids.includes(pro.id) ? previous_offer.price : undefined;
    if (previous_offer) store.update(bookings, account, id, { price, previous_offer: null });
    const first = { is_private: pro.is_private, job_progress: 'scheduled', requested_until: null } as const;
    const taken = changeJob(store, account, job_id, { issue: null, ...(!others.length && first) });
    const isFull = !prosLacking(store, account, taken);
    if (isFull) endSearch(store, account, taken);
    const crew = [pro.id, ...others.map((share) => share.homekeeper_id)];
    for (const { id: bid, chosen, homekeeper_id: bidder } of bidsOf(store, account, job)) {
      if (!chosen || crew.includes(bidder)) continue;
      const isAtOtherTime = chosen.date !== job.date || chosen.time !== job.start_time;
      if (isFull || (chosen.status === 'accepted_by_customer' && isAtOtherTime))
        store.update(bids, account, bid, { chosen: null });
    }
    return findJob(store, account, job_id);
  });
}

/**
 * Like `assignPro`, but for a job that was booked earlier, so money moves, too: the open part of the price is charged,
 * or an excess returned.
 */
export function assignAndCharge(
  backEnd: BackEnd,
  account: number,
  { job_id, homekeeper_id, rate, ...options }: Deal & ChargeOptions,
): Stored<Job> {
  return backEnd.store.transaction(() => {
    const before = findJob(backEnd.store, account, job_id);
    const { requested_until, address_id } = before;
    if (!backEnd.store.get(addresses, account, address_id))
      fail(422, 'This property does not exist any more.');
    const isNew = !sharesOf(backEnd.store, account, before).some(
      (share) => share.homekeeper_id === homekeeper_id,
    );
    const isScheduled = !requested_until && hasHadPro(backEnd.store, account, before);
    const job = assignPro(backEnd, account, { job_id, homekeeper_id, rate });
    returnExcess(backEnd, account, job);
    if (requested_until) chargeAhead(backEnd, account, job, options);
    else chargeAgreed(backEnd, account, job, options);
    if (isNew) {
      endProRequests(backEnd, account, before);
      announce(backEnd, account, 'booking.accepted', { ...job, homekeeper_id });
    }
    if (!isScheduled) announce(backEnd, account, 'booking.scheduled', job);
    return job;
  });
}

/** The job has its pro now, so open pro requests for the same work end. */
export function endProRequests(backEnd: BackEnd, account: number, job: Stored<Job>): void {
  const booking = bookingOf(backEnd.store, account, job);
  const isAsked = (request: ProRequest) => isForJob(request, booking, job);
  endAll(backEnd, account, job, isAsked, 'because the job has its pro now');
}

/** Ends open pro requests that were to replace this job: guests or the customer have moved or cancelled it. */
export function endRequestsToReplace(backEnd: BackEnd, account: number, job: Stored<Job>): void {
  const isAsked = ({ replaces }: ProRequest) => replaces.includes(job.booking_id);
  endAll(backEnd, account, job, isAsked, 'because the other job was moved or cancelled');
}

/** Like `endRequestsToReplace`, but requests for new work in the job's place go on: only these have `keeps`. */
export function endRequestsToMove(backEnd: BackEnd, account: number, job: Stored<Job>): void {
  const isAsked = ({ replaces, keeps }: ProRequest) => !keeps && replaces.includes(job.booking_id);
  endAll(backEnd, account, job, isAsked, 'because the other job was moved or cancelled');
}

/**
 * Ends the pro requests that `isAsked` accepts. If a job was cancelled for such a request, auto-schedule may book a new
 * job in its place.
 */
function endAll(
  backEnd: BackEnd,
  account: number,
  { address_id, booking_id }: Stored<Job>,
  isAsked: (request: ProRequest) => boolean,
  reason: string,
): void {
  const { store } = backEnd;
  for (const request of store.where(proRequests, account, 'address_id', address_id)) {
    // A request to move a whole plan goes on, whatever happens to one of the plan's jobs.
    if (!isUnanswered(request) || request.replaced_plan_id || !isAsked(request)) continue;
    endRequest(backEnd, account, request, reason);
    const replaced = request.replaces.map((id) => jobOfBooking(store, account, id));
    forgetFreeTime(
      store,
      account,
      replaced.filter((job) => job.booking_id !== booking_id && isCancelled(job)),
    );
    updateAutoSchedule(store, account, address_id, { needs_new_look: true });
  }
}

/** A private pro's rate for work without a quote. If they only help another pro, they name their rate afterwards. */
export function ownRate(
  store: Store,
  account: number,
  work: Stored<Job> & Pick<Assignment, 'homekeeper_id'>,
): JobPro['rate'] {
  if (!findPro(store, account, work.homekeeper_id)?.is_private) return undefined;
  const isHelp = sharesOf(store, account, work).some((share) => share.homekeeper_id !== work.homekeeper_id);
  return isHelp ? null : (serviceOf(store, account, work)?.price ?? null);
}

/**
 * Gives a job to the pro whom the customer has chosen. If the job lacks its second pro, they take that place. Otherwise
 * they replace the present pros.
 */
export function replacePros(backEnd: BackEnd, account: number, assignment: Assignment): Stored<Job> {
  const { store } = backEnd;
  const { job_id, homekeeper_id } = assignment;
  return store.transaction(() => {
    const job = findOpenJob(store, account, job_id);
    const shares = sharesOf(store, account, job);
    if (shares.some((share) => share.homekeeper_id === homekeeper_id)) return job;
    if (shares.length && prosLacking(store, account, job))
      return assignAndCharge(backEnd, account, assignment);
    const isOwn = existingPro(store, account, homekeeper_id).is_private;
    const start =
      nextStart(store, account, job) ??
      (isOwn && !shares.length ? lateStart(store, account, job) : undefined);
    if (!shares.length && !start) fail(422, 'This time has already passed.');
    for (const share of shares) {
      store.update(jobPros, account, share.id, { left: { at: now(), cause: 'replaced', reason: null } });
    }
    endSearch(store, account, job);
    changeJob(store, account, job_id, { ...start });
    return assignAndCharge(backEnd, account, assignment);
  });
}

/** Lets a job for two that lacks a pro go ahead with one pro, at half the price. */
export function keepOnePro(backEnd: BackEnd, account: number, job_id: number): void {
  const { store } = backEnd;
  store.transaction(() => {
    const job = findOpenJob(store, account, job_id);
    if (!sharesOf(store, account, job).length || !prosLacking(store, account, job))
      fail(422, 'This job is not waiting for a second pro.');
    halveJob(backEnd, account, job);
  });
}

/** Turns a job for two into a job for one pro, at half the price. */
function halveJob(backEnd: BackEnd, account: number, job: Stored<Job>): void {
  const { store } = backEnd;
  endSearch(store, account, job);
  const halved = changeJob(store, account, job.id, {
    pros_needed: 1,
    ...(job.issue === 'customer_reported_hk_no_showed' && { issue: null }),
  });
  const { id, price } = bookingOf(store, account, job);
  if (price) store.update(bookings, account, id, { price: Math.round(price / 2) });
  returnExcess(backEnd, account, halved);
}

/**
 * When a job is done, the customer pays the platform only for its pros who came: half if one of two came, nothing if
 * only a private pro came, who sends a bill.
 */
export function payWhoCame(backEnd: BackEnd, account: number, job: Stored<Job>): Stored<Job> {
  const { store } = backEnd;
  const came = paidSharesOf(store, account, job).length;
  if (job.is_private || came >= job.pros_needed) return job;
  if (came) halveJob(backEnd, account, job);
  else returnExcess(backEnd, account, changeJob(store, account, job.id, { is_private: true }));
  return findJob(store, account, job.id);
}

/** When a job is done, charges the open part of its price. After a platform pro's job, thanks the inviter. */
export function payDoneJob(backEnd: BackEnd, account: number, job: Stored<Job>): void {
  const done = payWhoCame(backEnd, account, job);
  chargeJob(backEnd, account, done, { unattended: true });
  if (!done.is_private) thankInviter(backEnd, account);
}

/** Takes the pros off a job, except those in `staying`, and ends its quotes and its search. */
export function releasePros(store: Store, account: number, job: Stored<Job>, staying: number[] = []): void {
  for (const { id, homekeeper_id } of sharesOf(store, account, job)) {
    if (staying.includes(homekeeper_id)) continue;
    store.update(jobPros, account, id, { left: { at: now(), cause: 'replaced', reason: null } });
  }
  for (const { id } of bidsOf(store, account, job)) store.remove(bids, account, id);
  endSearch(store, account, job);
}

export function endSearch(store: Store, account: number, job: Stored<Job>): void {
  if (!job.search) return;
  for (const step of stepsOf(store, account, job).filter(({ resolved_at }) => !resolved_at))
    store.update(searchSteps, account, step.id, endedStep(step, now()));
  changeJob(store, account, job.id, { search: null });
}
