import { DateTime } from 'luxon';
import { workOn } from '../booking/marketplace.ts';
import { listPriceOf } from '../booking/prices.ts';
import type { BackEnd } from '../http.ts';
import { endRequestsToReplace } from '../jobs/assignment.ts';
import { withdrawJob } from '../jobs/cancelling.ts';
import { requestAgain, requestJob } from '../jobs/new-jobs.ts';
import { notifyOfJob } from '../jobs/notifying.ts';
import { longDate, windowFrom } from '../jobs/times.ts';
import { accounts } from '../records/account.ts';
import { addresses, type Address } from '../records/address.ts';
import { updateAutoSchedule } from '../records/auto-schedule.ts';
import {
  bookingOf,
  bookings,
  forgetFreeTime,
  minuteOf,
  type FreeTime,
  type Window,
} from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { changeJob, isCancelled, isMovable, timeJob, type Job, type TimedJob } from '../records/job.ts';
import { findPro } from '../records/pro.ts';
import { platform, type Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import {
  dayOf,
  daysBetween,
  localMinute,
  Turnovers,
  type BookedJob,
  type FreeTimeWithStays,
} from './turnovers.ts';

/**
 * Brings the jobs of these properties in line with their stays and settings. Run it after every change of either. A
 * second run changes nothing.
 */
export function autoSchedule(backEnd: BackEnd, account: number, address_ids: Iterable<number>): void {
  backEnd.store.transaction(() => {
    const delays: (() => void)[] = [];
    for (const id of new Set(address_ids)) {
      const property = backEnd.store.get(addresses, account, id);
      if (!property) continue;
      new Scheduler(backEnd, account, property, delays).run();
      updateAutoSchedule(backEnd.store, account, id, { needs_new_look: false });
    }
    for (const delay of delays) delay();
  });
}

/** Ends a turnover job without a fee. If there is room for it again, a new one is booked. */
export function withdrawTurnover(backEnd: BackEnd, account: number, job: Stored<Job>): Stored<Job> {
  endRequestsToReplace(backEnd, account, job);
  forgetFreeTime(backEnd.store, account, [job]);
  return withdrawJob(backEnd, account, { job_id: job.id });
}

/** If guests leave up to so many minutes after the job's start, the job begins later, with the same pros. */
const shortDelay = 60;

/** If a stay moves by up to so many days, its job moves along, even before a new job would be requested. */
const shortMove = 7;

type AutoJob = TimedJob & { free_time: FreeTime };

class Scheduler {
  readonly #backEnd: BackEnd;
  readonly #account: number;
  readonly #property: Stored<Address>;
  /**
   * Let jobs begin later. `autoSchedule` calls these functions at the end: if a pro has several such jobs at once, the
   * first one to move would get in the way of the others.
   */
  readonly #delays: (() => void)[];
  readonly #turnovers: Turnovers;

  constructor(backEnd: BackEnd, account: number, property: Stored<Address>, delays: (() => void)[]) {
    this.#backEnd = backEnd;
    this.#account = account;
    this.#property = property;
    this.#delays = delays;
    this.#turnovers = new Turnovers(backEnd.store, account, property);
  }

  run(): void {
    const lost = this.#coming().filter((job) => !this.#keepsTime(job));
    // Jobs that are about to move block no time.
    this.#turnovers.disregard(lost);
    const left = lost.filter((job) => !this.#liesRight(job));
    for (const job of left) if (!this.#moves(job)) this.#withdraw(job);
    this.#bookDue();
  }

  /** The jobs that were booked for a free time and can still move. */
  #coming(): AutoJob[] {
    return this.#turnovers.jobs
      .flatMap((job) => (job.free_time ? { ...job, free_time: job.free_time } : []))
      .map((job) => ({ ...timeJob(this.#backEnd.store, this.#account, job), free_time: job.free_time }))
      .filter(isMovable);
  }

  /** Whether the job keeps its time, even a time that the customer chose. False if its free time has lost this part. */
  #keepsTime(job: AutoJob): boolean {
    const time = this.#turnovers.current(job.free_time);
    if (!time || (isCutOff(job, time) && !this.#beginsLater(job, time))) return false;
    this.#tie(job, time);
    return true;
  }

  /**
   * Lets the job begin a little later, for example because another calendar knows better when the guests leave. For
   * such a short delay, the pros are not asked again, unless the delay makes the job overlap their other work.
   */
  #beginsLater(job: AutoJob, { from, until }: FreeTimeWithStays): boolean {
    const { store } = this.#backEnd;
    const delay = DateTime.fromISO(from, { zone: job.start.zone }).diff(job.start, 'minutes').minutes;
    if (delay <= 0 || delay > shortDelay) return false;
    const start_time = from.slice(11);
    const end = minuteOf(localMinute(job.end));
    const crew = sharesOf(store, this.#account, job);
    // Work that begins before the job's old end is no obstacle: it overlapped the job already, or is over by then.
    const isFree = crew.every(({ homekeeper_id }) =>
      workOn(store, store.ids(accounts, platform), homekeeper_id, {
        date: job.date,
        place: this.#property,
      }).every(([begin]) => begin < end || end + delay <= begin),
    );
    if (!crew.length || !isFree || !isWithin(until, job.end.plus({ minutes: delay }))) return false;
    this.#delays.push(() => {
      const window = windowFrom(job.date, start_time, job.service_type_key);
      store.update(bookings, this.#account, job.booking_id, window);
      const moved = changeJob(store, this.#account, job.id, { start_time });
      announce(this.#backEnd, this.#account, 'booking.rescheduled', moved);
    });
    return true;
  }

  /** The job stays, with its pro, if it lies within another free time that has no job yet. */
  #liesRight(job: AutoJob): boolean {
    const time = this.#openTimes(job).find(
      (freeTime) =>
        freeTime.from <= localMinute(job.start) &&
        isWithin(freeTime.until, job.end) &&
        localMinute(job.end) < `${this.#turnovers.lastDayOf(freeTime)}T24`,
    );
    if (!time) return false;
    const former = this.#turnovers.current(job.free_time);
    this.#tie(job, time);
    if (former && !this.#turnovers.roomIn(former, job.service_type_key)) {
      const day = longDate(dayOf(former.from));
      this.#tell(
        job,
        'cancel',
        (property) => `Your guests' times at ${property} leave no room for a job on ${day}.`,
      );
    }
    return true;
  }

  /**
   * Moves the job to another free time, whose open request ends. Offers it to the job's own pro first, and to nobody
   * else if auto-schedule is off.
   */
  #moves(job: AutoJob): boolean {
    const { store } = this.#backEnd;
    const { id: job_id, service_type_key: service } = job;
    const time = this.#nextTime(job);
    const window = time && this.#roomFor(job, time);
    if (!window) return false;
    for (const request of this.#turnovers.jobsFor(time, service))
      withdrawTurnover(this.#backEnd, this.#account, request);
    const hadPro = sharesOf(store, this.#account, job).length > 0;
    const order = this.#turnovers.isOn(time.stays, service)
      ? { job_id, price: listPriceOf(store, this.#account, job) }
      : { job_id, onlyFormerPros: true };
    endRequestsToReplace(this.#backEnd, this.#account, job);
    const moved = requestAgain(this.#backEnd, this.#account, order, window);
    this.#tie({ ...job, ...moved }, time);
    if (!hadPro) return true;
    const [pro] = sharesOf(store, this.#account, moved);
    const name = pro && findPro(store, this.#account, pro.homekeeper_id)?.first_name;
    const next = name ? `${name} does it then` : 'its pro is asked again';
    const when = `${moved.date === job.date ? 'another time on ' : ''}${longDate(moved.date)}`;
    this.#tell(
      moved,
      'reschedule',
      (property) => `Your guests' times at ${property} have changed. The job moves to ${when}, and ${next}.`,
    );
    return true;
  }

  /**
   * The nearest free time that needs a job. If there is none, the free time after the job's own guest, unless a pro
   * comes then or is asked again.
   */
  #nextTime(job: AutoJob): FreeTimeWithStays | undefined {
    const day = dayOf(job.free_time.from);
    const distance = ({ stays }: FreeTimeWithStays) =>
      Math.min(...stays.map((stay) => daysBetween(stay.check_out_date, day)));
    const needsJob = (time: FreeTimeWithStays) => {
      const { state } = this.#turnovers.stateOf(time, job.service_type_key);
      const isSoon = distance(time) <= shortMove && ['not_yet', 'no_time'].includes(state);
      return (state === 'due' || isSoon) && this.#roomFor(job, time);
    };
    // Whether a free time follows the job's own guest, who may have left earlier or stayed longer: this guest arrived
    // before the old check-out, and the next guest arrives on that day or later.
    const isOwn = ({ until, stays }: FreeTimeWithStays) =>
      stays.some((stay) => stay.check_in_date < day) && (until === null || day <= until);
    const isUntakenRequest = (other: BookedJob) =>
      other.requested_until !== null &&
      !isCancelled(other) &&
      !bookingOf(this.#backEnd.store, this.#account, other).previous_offer;
    const [nearest] = this.#turnovers.freeTimes.filter(needsJob).sort((a, b) => distance(a) - distance(b));
    return nearest ?? this.#openTimes(job, isUntakenRequest).find(isOwn);
  }

  /** The job's window in a free time. If the customer moved the job to a later day, the window reaches until then. */
  #roomFor(
    { date, free_time, service_type_key: service }: AutoJob,
    time: FreeTimeWithStays,
  ): Window | undefined {
    const room = this.#turnovers.roomIn(time, service);
    return room || time !== this.#turnovers.current(free_time)
      ? room
      : this.#turnovers.roomIn(time, service, date);
  }

  /**
   * The free times without a job of this kind. Of the jobs that auto-schedule has booked for a free time, those that
   * `isIgnored` accepts don't count. Any other job does.
   */
  #openTimes(
    { service_type_key: service }: AutoJob,
    isIgnored = (_: BookedJob) => false,
  ): FreeTimeWithStays[] {
    return this.#turnovers.freeTimes.filter(
      (time) =>
        this.#turnovers.jobsFor(time, service).every(isIgnored) &&
        !this.#turnovers.jobsIn(time, service).length,
    );
  }

  #withdraw(job: AutoJob): void {
    const day = longDate(job.date);
    this.#tell(
      withdrawTurnover(this.#backEnd, this.#account, job),
      'cancel',
      (property) =>
        `Your guests' times at ${property} leave no room for the job on ${day}. It was cancelled.`,
    );
  }

  #bookDue(): void {
    const { address_id, service_keys } = this.#turnovers.setting;
    for (const time of this.#turnovers.freeTimes) {
      // Nothing is due any more after guests who left long ago.
      if (this.#turnovers.lastDayOf(time) < this.#turnovers.today) continue;
      for (const service_type_key of service_keys) {
        const turnover = this.#turnovers.stateOf(time, service_type_key);
        if (turnover.state !== 'due') continue;
        const work = { address_id, service_type_key };
        const price = listPriceOf(this.#backEnd.store, this.#account, work);
        const order = { ...work, price, plan_id: null, free_time: freeTimeOf(time) };
        requestJob(this.#backEnd, this.#account, order, turnover.window);
      }
    }
  }

  #tie(job: AutoJob, time: FreeTimeWithStays): void {
    const free_time = freeTimeOf(time);
    if (free_time.from === job.free_time.from && free_time.until === job.free_time.until) return;
    this.#backEnd.store.update(bookings, this.#account, job.booking_id, { free_time });
    this.#turnovers.update({ ...job, free_time });
  }

  #tell(job: Job, what: 'cancel' | 'reschedule', title: (property: string) => string): void {
    notifyOfJob(this.#backEnd, this.#account, job, {
      template_key: `customers.cleanings.${what}_cleaning`,
      title,
    });
  }
}

const freeTimeOf = ({ from, until }: FreeTime): FreeTime => ({ from, until });
const isWithin = (until: string | null, end: DateTime): boolean =>
  until === null || localMinute(end) <= until;

/** Whether the free time has lost the part in which the job begins or ends. */
const isCutOff = ({ free_time, start, end }: AutoJob, { from, until }: FreeTime): boolean =>
  (from > free_time.from && localMinute(start) < from) ||
  (until !== null && (free_time.until === null || until < free_time.until) && !isWithin(until, end));
