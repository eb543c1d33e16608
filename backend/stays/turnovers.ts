import { DateTime } from 'luxon';
import { addDays, wallClock } from '../jobs/times.ts';
import type { Address } from '../records/address.ts';
import { autoScheduleAt, type AutoSchedule } from '../records/auto-schedule.ts';
import { bookings, liesIn, limitsOf, windowBetween, type FreeTime, type Window } from '../records/booking.ts';
import { isCancelled, jobs, startOf, type Job } from '../records/job.ts';
import type { Reservation } from '../records/reservation.ts';
import { findService } from '../records/service.ts';
import type { Store, Stored } from '../store.ts';
import { guestsAt, type Guest } from './guests.ts';

type Stay = Stored<Reservation>;
export type BookedJob = Stored<Job> & { free_time: FreeTime | null };

/** The free time between two guests, with all stays of the first guest: several calendars may report the same one. */
export interface FreeTimeWithStays extends FreeTime {
  stays: Stay[];
}

/** The state of a service in a free time. Only "due" work is to be booked. */
export type Turnover =
  | { state: 'disabled' | 'job_cancelled' | 'no_time' | 'not_yet' }
  | { state: 'booked' | 'blocked'; by: BookedJob[] }
  | { state: 'due'; window: Window };

export const localMinute = (time: DateTime): string => time.toFormat("yyyy-MM-dd'T'HH:mm");
export const dayOf = (local: string): string => local.slice(0, 10);
export const daysBetween = (a: string, b: string): number =>
  Math.abs(Date.parse(dayOf(a)) - Date.parse(dayOf(b))) / 86_400_000;

const isAlike = (a: string, b: string): boolean => findService(a).category === findService(b).category;
const earliest = (a: string, b: string | null): string => (b !== null && b < a ? b : a);
const latest = (a: string, b: string): string => (b > a ? b : a);

const endOf = (start: string, service: string): string => {
  const { duration_in_minutes: minutes } = findService(service);
  return localMinute(wallClock(dayOf(start), start.slice(11)).plus({ minutes }));
};

/** The latest finish if guests leave so late that the usual one leaves no room. */
const lateFinish = '22:00';

/**
 * The free times between these guests. Each ends with an arrival, and begins when the last guest before it has left.
 * The last one has no end.
 */
function timesBetween(guests: Guest[]): FreeTimeWithStays[] {
  const times = new Map<string | null, FreeTimeWithStays>();
  for (const { leaves, stays } of guests.toSorted((a, b) => a.leaves.localeCompare(b.leaves))) {
    const until = guests.find(({ comes }) => leaves <= comes)?.comes ?? null;
    const same = times.get(until);
    const isSameDay = same && dayOf(same.from) === dayOf(leaves);
    times.set(until, { from: leaves, until, stays: isSameDay ? [...same.stays, ...stays] : stays });
  }
  return [...times.values()];
}

/** The present free times and jobs of a property, and what follows from them. Changes nothing itself. */
export class Turnovers {
  readonly setting: AutoSchedule;
  readonly freeTimes: FreeTimeWithStays[];
  jobs: BookedJob[];
  readonly today: string;
  /** The next half hour at the property. */
  readonly #soonest: string;

  constructor(store: Store, account: number, property: Stored<Address>) {
    this.setting = autoScheduleAt(store, property.id);
    const freeTimes = new Map(
      store.where(bookings, account, 'address_id', property.id).map(({ id, free_time }) => [id, free_time]),
    );
    this.jobs = store
      .where(jobs, account, 'address_id', property.id)
      .map((job) => ({ ...job, free_time: freeTimes.get(job.booking_id) ?? null }));
    const agreed = this.jobs.filter((job) => job.free_time && !job.requested_until && !isCancelled(job));
    const cleaned = agreed.map(({ date }) => date);
    this.freeTimes = timesBetween(guestsAt(store, account, property.id, cleaned));
    const now = DateTime.now().setZone(property.timezone);
    this.today = dayOf(localMinute(now));
    this.#soonest = localMinute(now.plus({ minutes: 30 - (now.minute % 30) }));
  }

  disregard(lost: { id: number }[]): void {
    const ids = new Set(lost.map(({ id }) => id));
    this.jobs = this.jobs.filter(({ id }) => !ids.has(id));
  }

  /** Takes the new state of a job into account. */
  update(job: BookedJob): void {
    this.disregard([job]);
    this.jobs.push(job);
  }

  /** The free time after a stay. Undefined if another guest is still there. */
  after({ id }: Stay): FreeTimeWithStays | undefined {
    return this.freeTimes.find(({ stays }) => stays.some((stay) => stay.id === id));
  }

  /** The present free time that matches an earlier one: both begin on the same day. */
  current({ from }: FreeTime): FreeTimeWithStays | undefined {
    return this.freeTimes.find((time) => dayOf(time.from) === dayOf(from));
  }

  /** Whether auto-schedule is on for this service after the guest of these stays. */
  isOn(stays: Stay[], service: string): boolean {
    const isWanted = (stay: Stay) => stay.automatic_booking[service] ?? true;
    return this.setting.automatic_booking_enabled && stays.every(isWanted);
  }

  /** The last day on which the jobs of a free time may be done. */
  lastDayOf({ from }: FreeTime): string {
    return addDays(dayOf(from), this.setting.max_days_to_perform_job_after_checkout);
  }

  afterStay(stay: Stay, service: string): Turnover {
    const time = this.after(stay);
    if (time) return this.stateOf(time, service);
    return { state: stay.status !== 'inactive' && this.isOn([stay], service) ? 'not_yet' : 'disabled' };
  }

  stateOf(time: FreeTimeWithStays, service: string): Turnover {
    const own = this.jobsFor(time, service);
    const booked = own.filter((job) => !isCancelled(job));
    if (booked.length) return { state: 'booked', by: booked };
    if (!this.isOn(time.stays, service)) return { state: 'disabled' };
    const by = this.jobsIn(time, service);
    if (by.length) return { state: 'blocked', by };
    if (own.length) return { state: 'job_cancelled' };
    const horizon = addDays(this.today, this.setting.book_when_days_left_to_check_in_date_is_within);
    const isNear = time.stays.some((stay) => stay.check_in_date <= horizon);
    const window = this.roomIn(time, service);
    return !window ? { state: 'no_time' } : isNear ? { state: 'due', window } : { state: 'not_yet' };
  }

  /**
   * The jobs that auto-schedule has booked for a free time, even if they were cancelled or moved. A longer or shorter
   * job of the same kind counts as well, unless it is another service of the setting.
   */
  jobsFor(time: FreeTime, service: string): BookedJob[] {
    return this.jobs.filter(
      ({ free_time, service_type_key: key }) =>
        free_time &&
        dayOf(free_time.from) === dayOf(time.from) &&
        (key === service || (isAlike(key, service) && !this.setting.service_keys.includes(key))),
    );
  }

  /** Other jobs of the same kind within a free time, whoever has booked them. */
  jobsIn(time: FreeTime, service: string): BookedJob[] {
    return this.jobs.filter(
      (job) =>
        job.date <= this.lastDayOf(time) &&
        !isCancelled(job) &&
        isAlike(job.service_type_key, service) &&
        liesIn(time, job.service_type_key, startOf(job)) &&
        (!job.free_time || dayOf(job.free_time.from) !== dayOf(time.from)),
    );
  }

  /**
   * Shortens a window of one day to the time between guests. Changes nothing if that time is too short for the service,
   * or if the property's auto-schedule setting has no service of this kind.
   */
  betweenGuests(window: Window, service: string): Window {
    const [opens, closes] = limitsOf(window);
    const isOfKind = this.setting.service_keys.some((key) => isAlike(key, service));
    if (dayOf(opens) !== dayOf(closes) || !isOfKind) return window;
    for (const time of this.freeTimes) {
      const from = latest(opens, time.from);
      const until = earliest(closes, time.until);
      if (endOf(latest(from, this.#soonest), service) > until) continue;
      return windowBetween(from, until);
    }
    return window;
  }

  /** The window for a service within a free time. Undefined if there is not enough time. */
  roomIn(time: FreeTime, service: string, lastDay = this.lastDayOf(time)): Window | undefined {
    const { booking_start_time_no_earlier_than: opens, booking_end_time_no_later_than: closes } =
      this.setting;
    const first = latest(time.from, `${dayOf(time.from)}T${opens}`);
    const isLate = time.from === first && endOf(first, service) > `${lastDay}T${closes}`;
    const until = earliest(`${lastDay}T${isLate ? lateFinish : closes}`, time.until);
    const from = latest(first, this.#soonest);
    if (endOf(from, service) > until) return undefined;
    return windowBetween(from, until);
  }
}
