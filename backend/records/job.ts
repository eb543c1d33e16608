import { DateTime } from 'luxon';
import { nowInMs } from '../clock.ts';
import { fail } from '../http.ts';
import { kind, type Reader, type Store, type Stored } from '../store.ts';
import { addresses, placeOf } from './address.ts';
import { updateAutoSchedule } from './auto-schedule.ts';
import { bookingOf, limitsOf, minuteOf } from './booking.ts';
import { jobPros, lostSharesOf, prosLacking, sharesOf } from './job-pro.ts';
import { arrivalOf, reservations } from './reservation.ts';
import { findService } from './service.ts';

export type JobProgress =
  | 'scheduled'
  | 'checked_in'
  | 'on_the_way'
  | 'arrived_at_home'
  | 'in_progress'
  | 'having_issues'
  | 'completed'
  | 'client_cancelled'
  | 'homekeeper_cancelled'
  | 'request_cancelled'
  | 'request_waiting_reply'
  | 'substitute_requested'
  | 'request_failed'
  | 'homekeeper_call_out'
  | 'homekeeper_no_show';

/** Problems that need the customer's answer. */
export type JobIssue =
  | 'hk_initiated_no_access'
  | 'hk_confirmed_no_access'
  | 'hk_reported_client_cancellation'
  | 'customer_reported_hk_no_showed';

/** When a booking is done, and how far the work is. Each booking has one job. The functions in `jobs/` change it. */
export interface Job {
  address_id: number;
  booking_id: number;
  service_type_key: string;
  /** Date and time at the property. For a request, the earliest start. */
  date: string;
  start_time: string;
  /** The latest finish of a job request at the property, "yyyy-MM-ddTHH:mm". Null once a pro takes the job. */
  requested_until: string | null;
  /** Whether a private pro does the job. They send a bill, and the platform charges nothing. */
  is_private: boolean;
  /** The progress as last reported. `timeJob` works out the present state. */
  job_progress: JobProgress;
  /** How many pros the job needs. */
  pros_needed: number;
  /** The search for a missing pro: why it began, or "failed". The job's search steps hold its history. */
  search: 'asked_for' | 'after_call_out' | 'failed' | null;
  issue: JobIssue | null;
  /** When a pro reported the issue. */
  issue_at?: string;
  cancelled_at: string | null;
  /** The checklist of which the job has a copy, or null for none. Missing until the job begins. */
  checklist?: { id: number; title: string; demands_fields: boolean } | null;
  /** The job's start when it was charged at its end, "yyyy-MM-ddTHH:mm". A job that moves can be charged again. */
  settled_start?: string;
}

export const jobs = kind<Job>('job');

export const findJob = (store: Store, account: number, id: number): Stored<Job> =>
  store.get(jobs, account, id) ?? fail(404, 'This job does not exist any more.');

export const jobOfBooking = (store: Store, account: number, booking: number): Stored<Job> =>
  store.where(jobs, account, 'booking_id', booking)[0] ?? fail(404, 'This job does not exist any more.');

/** The jobs at a property that lack a pro because one has dropped out. */
export function lostJobsAt(store: Store, account: number, property: number): Stored<Job>[] {
  const ids = store
    .where(jobPros, account, 'address_id', property)
    .flatMap((share) => (share.left ? share.job_id : []));
  return [...new Set(ids)]
    .flatMap((id) => store.get(jobs, account, id) ?? [])
    .filter((job) => prosLacking(store, account, job) > 0 && lostSharesOf(store, account, job).length > 0);
}

export function changeJob(store: Store, account: number, id: number, change: Partial<Job>): Stored<Job> {
  const { address_id, date } = findJob(store, account, id);
  // Auto-schedule must look again: the old day may need another job.
  if (change.cancelled_at || (change.date ?? date) !== date)
    updateAutoSchedule(store, account, address_id, { needs_new_look: true });
  return store.update(jobs, account, id, change) ?? findJob(store, account, id);
}

export const startOf = ({ date, start_time }: Pick<Job, 'date' | 'start_time'>): string =>
  `${date}T${start_time}`;

/** Whether the job was charged at its end, without a pro's report. */
export const isSettled = (job: Job): boolean => job.settled_start === startOf(job);

/** A job with the moments when it begins and ends, and with its present progress. */
export type TimedJob = Stored<Job> & { start: DateTime; end: DateTime };

const knownTimes = new Map<string, DateTime>();

/** Keeps the results: working out a time zone's offset is slow, and most jobs share their times. */
function timeIn(zone: string, local: string, minutesLater = 0): DateTime {
  const key = `${zone} ${local} ${minutesLater}`;
  let time = knownTimes.get(key);
  if (!time) {
    if (knownTimes.size > 20_000) knownTimes.clear();
    knownTimes.set(key, (time = DateTime.fromISO(local, { zone }).plus({ minutes: minutesLater })));
  }
  return time;
}

/** Whether this time has passed at the property. */
export const isPast = (
  store: Store,
  account: number,
  { address_id, date, time }: { address_id: number; date: string; time: string },
): boolean => {
  const zone = store.get(addresses, account, address_id)?.timezone ?? 'UTC';
  return timeIn(zone, `${date}T${time}`).toMillis() < nowInMs();
};

export function refusePast(...time: Parameters<typeof isPast>): void {
  if (isPast(...time)) fail(422, 'This time has already passed.');
}

const isAwaitingPro = ({ job_progress }: Job): boolean =>
  job_progress === 'request_waiting_reply' || job_progress === 'substitute_requested';

/** Whether the pro is on the way or at work, or has a problem there. */
export const isUnderWay = ({ job_progress }: Job): boolean =>
  ['on_the_way', 'arrived_at_home', 'in_progress', 'having_issues'].includes(job_progress);

/** Whether the pro is on the way or at work. A pro who did not get in or was sent away has left again. */
export const hasBegun = (job: Job): boolean => isUnderWay(job) && job.job_progress !== 'having_issues';

/** Whether the pro has reported that they are coming or at work. They will report the end, too. */
export const awaitsReport = (job: Job): boolean => job.job_progress === 'checked_in' || hasBegun(job);

/** Pros may take longer. But so many hours after the planned end, the job ends without their report. */
export const hoursToReport = 12;

/** The progress of a job for which no pro was found. */
export const progressWithoutPro = (job: Job): JobProgress =>
  job.requested_until ? 'request_failed' : job.is_private ? 'homekeeper_cancelled' : 'homekeeper_call_out';

export function timeJob(store: Store, account: number, job: Stored<Job>): TimedJob {
  const address = placeOf(store, account, job.address_id);
  return timeJobIn(address?.timezone ?? 'UTC', store, account, job);
}

function timeJobIn(zone: string, store: Store, account: number, job: Stored<Job>): TimedJob {
  const at = nowInMs();
  const local = startOf(job);
  const start = timeIn(zone, local);
  const end = job.requested_until
    ? timeIn(zone, job.requested_until)
    : timeIn(zone, local, findService(job.service_type_key).duration_in_minutes);
  // The search for a pro fails when the job's time is over.
  if (isAwaitingPro(job) && end.toMillis() <= at)
    return { ...job, start, end, search: 'failed', job_progress: progressWithoutPro(job) };
  // Assumes that platform pros begin and end on time, unless they report something else.
  const isForgotten = awaitsReport(job) && end.toMillis() + hoursToReport * 3_600_000 <= at;
  const goesByTheClock =
    (job.job_progress === 'scheduled' || isForgotten) &&
    !job.is_private &&
    start.toMillis() <= at &&
    sharesOf(store, account, job).length > 0;
  if (!goesByTheClock) return { ...job, start, end };
  return { ...job, start, end, job_progress: at < end.toMillis() ? 'in_progress' : 'completed' };
}

/** These jobs with their times, the earliest first. */
export function timeJobs(session: Reader, jobs: readonly Stored<Job>[]): TimedJob[] {
  return [...Map.groupBy(jobs, (job) => job.address_id)]
    .flatMap(([property, work]) => {
      const zone = placeOf(session.store, session.account.id, property)?.timezone;
      return zone ? work.map((job) => timeJobIn(zone, session.store, session.account.id, job)) : [];
    })
    .sort((a, b) => a.start.toMillis() - b.start.toMillis() || a.id - b.id);
}

export const jobsAt = (session: Reader, property: number): TimedJob[] =>
  timeJobs(session, session.store.where(jobs, session.account.id, 'address_id', property));

export const isCancelled = ({ job_progress }: Job): boolean =>
  job_progress === 'client_cancelled' || job_progress === 'request_cancelled';

/** Whether the job is done or cancelled: nothing more happens to it. */
export const isClosed = (job: TimedJob): boolean => job.job_progress === 'completed' || isCancelled(job);

/** The job with this id. If it is done or cancelled, the call fails. */
export function findOpenJob(store: Store, account: number, id: number): TimedJob {
  const job = timeJob(store, account, findJob(store, account, id));
  if (isClosed(job))
    fail(422, isCancelled(job) ? 'This job was cancelled.' : 'This job is already finished.');
  return job;
}

export const hasPassed = (job: TimedJob): boolean =>
  job.job_progress === 'completed' || job.end.toMillis() < nowInMs();

/**
 * When the job begins if a pro takes it now. If no pro has it and its start has passed, this is the next suitable half
 * hour. Undefined if it is too late.
 */
export function nextStart(
  store: Store,
  account: number,
  job: Stored<Job>,
): Pick<Job, 'date' | 'start_time'> | undefined {
  const timed = timeJob(store, account, job);
  const { start, end, date, start_time } = timed;
  if (end.toMillis() <= nowInMs()) return undefined;
  if (start.toMillis() >= nowInMs() || sharesOf(store, account, job).length) return { date, start_time };
  const next = laterStarts(store, account, timed).find((time) => time.toMillis() > nowInMs());
  return next && startAt(next);
}

/** The moment from which a pro's yes comes too late. */
export function lastCall(store: Store, account: number, job: Stored<Job>): number {
  const timed = timeJob(store, account, job);
  const end = timed.end.toMillis();
  if (sharesOf(store, account, job).length) return end;
  const last = laterStarts(store, account, timed).at(-1) ?? timed.start.plus(1);
  return Math.min(end, last.toMillis());
}

/**
 * The new start for a private pro who comes late: the next half hour. Undefined after the job's day. On that day, the
 * customer decides whether the pro may still come.
 */
export function lateStart(
  store: Store,
  account: number,
  job: Stored<Job>,
): Pick<Job, 'date' | 'start_time'> | undefined {
  const { end } = timeJob(store, account, job);
  const current = DateTime.now().setZone(end.zone);
  if (current > end.endOf('day')) return undefined;
  return startAt(current.startOf('hour').plus({ minutes: current.minute < 30 ? 30 : 60 }));
}

const startAt = (time: DateTime): Pick<Job, 'date' | 'start_time'> => ({
  date: time.toFormat('yyyy-MM-dd'),
  start_time: time.toFormat('HH:mm'),
});

/** The half hours at which a job without a pro can begin later than planned: by day, with time for the whole job. */
function laterStarts(store: Store, account: number, job: TimedJob): DateTime[] {
  const { duration_in_minutes: length } = findService(job.service_type_key);
  const last = minuteOf(job.requested_until ?? latestEnd(store, account, job)) - length;
  const starts: DateTime[] = [];
  for (let next = (Math.floor(minuteOf(startOf(job)) / 30) + 1) * 30; next <= last; next += 30) {
    const time = next % (24 * 60);
    if (time >= 8 * 60 && time + length <= 23 * 60)
      starts.push(timeIn(job.start.zoneName ?? 'UTC', new Date(next * 60_000).toISOString().slice(0, 16)));
  }
  return starts;
}

/**
 * The latest end of a booked job on its day: 11:00pm, or earlier if the next guests come or the window of its request
 * closes.
 */
function latestEnd(store: Store, account: number, job: TimedJob): string {
  const [from, until] = [startOf(job), job.end.toFormat("yyyy-MM-dd'T'HH:mm")];
  const [opens, closes] = limitsOf(bookingOf(store, account, job));
  // Ignores the window of a job with a fixed time: the window is only this time.
  const wasRequested = opens <= from && until <= closes && opens + closes !== from + until;
  const arrivals = store
    .where(reservations, account, 'address_id', job.address_id)
    .filter(({ status }) => status !== 'inactive')
    .map(arrivalOf)
    .filter((arrival) => arrival > from);
  const [first = ''] = [`${job.date}T23:00`, ...arrivals, ...(wasRequested ? [closes] : [])].sort();
  return first;
}

/** Whether the job is neither over nor cancelled, and has not begun. */
export const isToCome = (job: TimedJob): boolean =>
  !isCancelled(job) && !hasPassed(job) && job.job_progress !== 'in_progress';

/** Whether the job can still move: it has not begun, and no pro is on the way. */
export const isMovable = (job: TimedJob): boolean => !isCancelled(job) && !hasPassed(job) && !isUnderWay(job);

export const nextJob = (jobs: TimedJob[]): TimedJob | undefined =>
  jobs.find((job) => !hasPassed(job) && !isCancelled(job));

export const lastJob = (jobs: TimedJob[]): TimedJob | undefined =>
  jobs.findLast((job) => hasPassed(job) && !isCancelled(job));

const statusTexts: Partial<Record<JobProgress, string>> = {
  completed: 'Completed',
  client_cancelled: 'Cancelled by you',
  request_cancelled: 'Cancelled by you',
  homekeeper_cancelled: 'Cancelled by the pro',
  homekeeper_call_out: 'Cancelled by the pro',
  homekeeper_no_show: 'No show',
  request_failed: 'Not accepted',
};

export const statusText = (job: Job): string => statusTexts[job.job_progress] ?? 'Not completed';
