import { DateTime } from 'luxon';
import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { giveBack } from '../money/paying.ts';
import { prosToAsk, type Turn } from '../pros/pros-to-ask.ts';
import { addresses } from '../records/address.ts';
import { awaitedQuote, bids, bidsOf, openOffers } from '../records/bid.ts';
import { jobPros, prosLacking, sharesOf, type JobPro } from '../records/job-pro.ts';
import { bookingOf, bookings, type Booking } from '../records/booking.ts';
import {
  changeJob,
  findJob,
  findOpenJob,
  hasPassed,
  isPast,
  jobs,
  lastCall,
  lostJobsAt,
  progressWithoutPro,
  refusePast,
  nextStart,
  timeJob,
  type Job,
} from '../records/job.ts';
import { findPro, isBlocked, type Pro } from '../records/pro.ts';
import { searchSteps, stepsOf, type ProNotifications, type SearchStep } from '../records/search-step.ts';
import { findService } from '../records/service.ts';
import type { Store, Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { announce } from '../webhooks/announce.ts';
import { endSearch, existingPro, assignAndCharge, releasePros, type Assignment } from './assignment.ts';
import { addUsualBackupTimes } from './backup-times.ts';
import { notifyOfJob, notifyOfPro } from './notifying.ts';
import { returnExcess } from './payment.ts';
import { clockText, wallClock } from './times.ts';

/** How long the pros of one round can answer before others are asked. */
const hoursToAnswer = 2;

interface Favor {
  /** Pros who are asked before the property's list. */
  first?: number[];
  /** If set, nobody else is asked. */
  onlyFirst?: boolean | undefined;
}

/** Looks for the missing pro of a job, from the top of the property's list. */
export const startSearch = (
  backEnd: BackEnd,
  account: number,
  { job_id, ...favor }: { job_id: number } & Favor,
): Stored<Job> => beginSearch(backEnd, account, job_id, 'asked_for', favor);

/**
 * Looks for a substitute at the times that suit the customer. Pros are asked for the job's own time, so the job moves
 * to the first of these times, unless its own time is among them or another pro still comes.
 */
export function seekSubstitute(
  backEnd: BackEnd,
  account: number,
  { job_id, times }: { job_id: number; times: Booking['backup_times'] },
): Stored<Job> {
  const { store } = backEnd;
  return store.transaction(() => {
    const job = findOpenJob(store, account, job_id);
    // Refuses times from an outdated page: the job has moved with the guests, and pros are asked for its new time.
    if (job.requested_until) fail(422, 'This job has been requested anew.');
    if (!store.get(addresses, account, job.address_id)) fail(422, 'This property does not exist any more.');
    const isOwn = ({ date, start_time }: (typeof times)[0]) =>
      date === job.date && start_time === job.start_time;
    const first =
      times.find(isOwn) ?? times[0] ?? fail(422, 'Please select one or more times for the request.');
    store.update(bookings, account, job.booking_id, { backup_times: times });
    if (!sharesOf(store, account, job).length) {
      refusePast(store, account, { address_id: job.address_id, date: first.date, time: first.start_time });
      if (!isOwn(first)) {
        releasePros(store, account, job);
        announce(backEnd, account, 'booking.rescheduled', changeJob(store, account, job_id, first));
      }
    }
    return startSearch(backEnd, account, { job_id });
  });
}

function beginSearch(
  backEnd: BackEnd,
  account: number,
  job_id: number,
  search: Job['search'],
  favor: Favor = {},
): Stored<Job> {
  const { store } = backEnd;
  return store.transaction(() => {
    const job = findJob(store, account, job_id);
    const staff = sharesOf(store, account, job).length;
    if (!prosLacking(store, account, job)) fail(422, 'This job already has its pro.');
    endSearch(store, account, job);
    for (const [position, round] of roundsOf(store, account, job, favor).entries()) {
      const due_at = DateTime.now().plus({ hours: position * hoursToAnswer });
      for (const turn of round)
        addStep(store, account, job, { ...turn, due_at: due_at.toJSDate().toISOString() });
    }
    const waiting = job.requested_until ? 'request_waiting_reply' : 'substitute_requested';
    changeJob(store, account, job_id, {
      search,
      issue: null,
      ...(!staff && { job_progress: waiting }),
    });
    return askNext(backEnd, account, job_id);
  });
}

function roundsOf(
  store: Store,
  account: number,
  job: Stored<Job>,
  { first = [], onlyFirst }: Favor,
): Turn[][] {
  const { category } = findService(job.service_type_key);
  // A pro who has dropped out is only asked again for another day.
  const known = store
    .where(jobPros, account, 'job_id', job.id)
    .filter(({ left }) => !left || (left.cause !== 'replaced' && (left.date ?? job.date) === job.date))
    .map((share) => share.homekeeper_id);
  const wish = { address_id: job.address_id, service_type_id: category.id, date: job.date };
  const asked = [...known, ...first];
  const all = prosToAsk(store, account, wish);
  const favored = first.map(
    (homekeeper_id) =>
      all.flat().find((turn) => turn.homekeeper_id === homekeeper_id) ?? {
        homekeeper_id,
        is_auto_assign: false,
      },
  );
  if (onlyFirst) return [favored];
  const others = all.map((round) =>
    round.filter(({ homekeeper_id }) => homekeeper_id === null || !asked.includes(homekeeper_id)),
  );
  return [favored, ...others].filter((round) => round.length);
}

/**
 * Contacts the pros whose turn it is or, if there are none, the next round. The search fails if nobody is left to
 * answer, or if it is too late to come and the customer has no quote left to accept.
 */
export function askNext(backEnd: BackEnd, account: number, job_id: number): Stored<Job> {
  const { store } = backEnd;
  const job = findJob(store, account, job_id);
  if (!job.search || awaitedQuote(store, account, job)) return job;
  const open = stepsOf(store, account, job).filter(({ resolved_at }) => !resolved_at);
  const isTooLate = !nextStart(store, account, job) && !otherTimesOf(store, account, job).length;
  if (isTooLate && isQuoted(store, account, job)) return job;
  if (!open.length || isTooLate) return failSearch(backEnd, account, job);
  const step = open.find(
    ({ due_at, contacted_at }) => !contacted_at && (due_at <= now() || due_at === open[0]?.due_at),
  );
  if (!step) return job;

  const pro = step.homekeeper_id === null ? undefined : findPro(store, account, step.homekeeper_id);
  if (pro && isBlocked(store, account, pro.id)) {
    store.update(searchSteps, account, step.id, { ...blocked, resolved_at: now() });
  } else {
    const notifications = pro ? notificationsTo(pro, offerText(store, account, job)) : {};
    store.update(searchSteps, account, step.id, { contacted_at: now(), notifications });
    const start = pro && step.is_auto_assign && nextStart(store, account, job);
    if (start) {
      // Only tells of a substitute: if a former pro keeps the job, the notification about its new time says so.
      const { previous_offer } = bookingOf(store, account, job);
      const isSubstitute = previous_offer
        ? !previous_offer.homekeeper_ids.includes(pro.id)
        : hasLostPro(store, account, job);
      changeJob(store, account, job_id, start);
      const taken = assignAndCharge(backEnd, account, { job_id, homekeeper_id: pro.id, unattended: true });
      if (isSubstitute) notifyOfPro(backEnd, account, taken);
    }
  }
  return askNext(backEnd, account, job_id);
}

const isQuoted = (store: Store, account: number, job: Stored<Job>): boolean =>
  bidsOf(store, account, job).some(
    (bid) =>
      bid.chosen?.status !== 'declined_by_homekeeper' && openOffers(store, account, job, bid).length > 0,
  );

/** Whether a pro was lost, from this job or from the job that it replaces. */
export const hasLostPro = (store: Store, account: number, job: Stored<Job>): boolean =>
  lostJobsAt(store, account, job.address_id).some(
    (lost) => lost.id === job.id || bookingOf(store, account, lost).successor_id === job.booking_id,
  );

export function failSearch(backEnd: BackEnd, account: number, job: Stored<Job>): Stored<Job> {
  if (job.search === 'failed') return job;
  const { store } = backEnd;
  const isStaffed = sharesOf(store, account, job).length > 0;
  const failed = changeJob(store, account, job.id, {
    search: 'failed',
    ...(!isStaffed && { job_progress: progressWithoutPro(job) }),
  });
  notifyOfJob(backEnd, account, failed, {
    template_key: 'customers.sa.unassigned.4',
    title: (property) => `We could not find a pro for your job at ${property}.`,
  });
  return failed;
}

/**
 * Moves a search on when it is the next pros' turn. Pros who haven't answered by then may still say yes, until it
 * would be too late to come.
 */
export const searchesGoOn = timedChange({
  kind: searchSteps,
  due({ store }, account, { job_id, due_at, contacted_at, resolved_at }) {
    if (resolved_at) return undefined;
    return contacted_at ? lastCall(store, account, findJob(store, account, job_id)) : Date.parse(due_at);
  },
  run(backEnd, account, { job_id }) {
    const { store } = backEnd;
    if (!hasPassed(timeJob(store, account, findJob(store, account, job_id))))
      askNext(backEnd, account, job_id);
  },
});

/** Moves the search on if the pro hasn't confirmed an accepted quote in time. They may still confirm it. */
export const quotesWait = timedChange({
  kind: bids,
  due: (_backEnd, _account, { chosen }) =>
    chosen?.status === 'accepted_by_customer'
      ? Date.parse(chosen.awaited_until ?? '') || undefined
      : undefined,
  run(backEnd, account, { job_id, homekeeper_id }) {
    const { store } = backEnd;
    const job = timeJob(store, account, findJob(store, account, job_id));
    if (!job.search || hasPassed(job)) return;
    const { name } = existingPro(store, account, homekeeper_id);
    notifyOfJob(backEnd, account, job, {
      template_key: 'customer-to-homekeeper-availability-request-rejected',
      title: (property) => `${name} has not confirmed the job at ${property} yet. Others may take it now.`,
    });
    askNext(backEnd, account, job_id);
  },
});

const blocked = { type: 'not_contacted', reason: 'is blocked.' } as const;

/** After the customer has blocked a pro, searches stop waiting for this pro's answer, and drop their quotes. */
export function goOnWithout(backEnd: BackEnd, account: number, homekeeper_id: number): void {
  const { store } = backEnd;
  const isTheirs = (record: { homekeeper_id: number | null }) => record.homekeeper_id === homekeeper_id;
  for (const job of store.list(jobs, account)) {
    if (!job.search || hasPassed(timeJob(store, account, job))) continue;
    for (const bid of bidsOf(store, account, job).filter(isTheirs)) store.remove(bids, account, bid.id);
    for (const step of stepsOf(store, account, job).filter(isTheirs))
      if (!step.resolved_at) store.update(searchSteps, account, step.id, { ...blocked, resolved_at: now() });
    askNext(backEnd, account, job.id);
  }
}

export interface Refusal {
  job_id: number;
  /** Null if none of the new pros wants the job. */
  homekeeper_id: number | null;
  reason?: string;
}

/** Turns down a job for a pro who was asked or has sent a quote. The search moves on. */
export function declineJob(backEnd: BackEnd, account: number, refusal: Refusal): Stored<Job> {
  const { store } = backEnd;
  const { job_id, homekeeper_id, reason = null } = refusal;
  return store.transaction(() => {
    const job = findJob(store, account, job_id);
    const step = stepsOf(store, account, job).find(
      (asked) => asked.homekeeper_id === homekeeper_id && !asked.resolved_at,
    );
    const bid = bidsOf(store, account, job).find((quote) => quote.homekeeper_id === homekeeper_id);
    if (!job.search || (!step && !bid)) fail(422, 'This pro is not being asked to do this job.');
    if (step) store.update(searchSteps, account, step.id, { type: 'declined', resolved_at: now(), reason });
    if (bid?.chosen) {
      store.update(bids, account, bid.id, { chosen: { ...bid.chosen, status: 'declined_by_homekeeper' } });
      const { name } = existingPro(store, account, bid.homekeeper_id);
      notifyOfJob(backEnd, account, job, {
        template_key: 'customer-to-homekeeper-availability-request-rejected',
        title: (property) => `${name} can't do the job at ${property} after all.`,
      });
    } else if (bid) store.remove(bids, account, bid.id);
    return askNext(backEnd, account, job_id);
  });
}

/**
 * Takes a pro off a job. After a call-out, the search for a substitute begins. After a no-show, the customer decides.
 * If no pro is left, what was paid goes back until another pro takes the job.
 */
export function losePro(
  backEnd: BackEnd,
  account: number,
  loss: Assignment & { cause: 'call_out' | 'no_show'; reason?: string },
): Stored<Job> {
  const { store } = backEnd;
  const { job_id, homekeeper_id, cause, reason = null } = loss;
  return store.transaction(() => {
    const job = findJob(store, account, job_id);
    const shares = sharesOf(store, account, job);
    const share: Stored<JobPro> =
      shares.find((share) => share.homekeeper_id === homekeeper_id) ??
      fail(422, 'This pro is not on this job.');
    const { date, start_time } = job;
    store.update(jobPros, account, share.id, { left: { at: now(), cause, reason, date, start_time } });
    for (const bid of bidsOf(store, account, job)) store.remove(bids, account, bid.id);
    announce(backEnd, account, 'booking.pro_cancelled', { ...job, homekeeper_id, cause, reason });
    const isAlone = shares.length === 1;
    if (isAlone) giveBack(backEnd, account, { purpose: 'job', job_id });
    else returnExcess(backEnd, account, job);
    if (cause === 'no_show') {
      return changeJob(store, account, job_id, {
        issue: 'customer_reported_hk_no_showed',
        ...(isAlone && { job_progress: 'homekeeper_no_show' }),
      });
    }
    if (isAlone) addUsualBackupTimes(store, account, job);
    addStep(store, account, job, {
      homekeeper_id,
      type: 'canceled',
      due_at: now(),
      resolved_at: now(),
      reason,
    });
    return beginSearch(backEnd, account, job_id, 'after_call_out');
  });
}

function addStep(
  store: Store,
  account: number,
  job: Stored<Job>,
  step: Pick<SearchStep, 'homekeeper_id' | 'due_at'> & Partial<SearchStep>,
): void {
  store.create(searchSteps, account, {
    address_id: job.address_id,
    job_id: job.id,
    type: 'contacted',
    is_auto_assign: false,
    contacted_at: null,
    resolved_at: null,
    reason: null,
    notifications: {},
    ...step,
  });
}

/** The job's backup times that are still to come. None if another pro still comes at the job's own time. */
function otherTimesOf(store: Store, account: number, job: Stored<Job>): Booking['backup_times'] {
  const { address_id } = job;
  const others = sharesOf(store, account, job).length ? [] : bookingOf(store, account, job).backup_times;
  return others.filter(({ date, start_time: time }) => !isPast(store, account, { address_id, date, time }));
}

function offerText(store: Store, account: number, job: Stored<Job>): string {
  const city = store.get(addresses, account, job.address_id)?.city;
  const times = [job, ...otherTimesOf(store, account, job)].map(
    ({ date, start_time }) => `${wallClock(date).toFormat('ccc MMM d')}, ${clockText(start_time)}`,
  );
  const when = [...new Set(times)].join(', or ');
  return `${findService(job.service_type_key).name} in ${city} on ${when}. Can you take it?`;
}

function notificationsTo(pro: Pro, message: string): ProNotifications {
  const title = 'New job request';
  return {
    app: { status: pro.state === 'active' ? 'sent' : 'not_set_up', content: { title, message } },
    ...(pro.phone && { sms: { status: 'queued', content: { message: `VESK: ${message}` } } }),
    ...(pro.email && {
      email: { status: 'OK', content: { subject: title, body: `Hi ${pro.first_name}, ${message}` } },
    }),
  };
}
