import { DateTime } from 'luxon';
import type { AvailableTime, AvailableTimes } from '../../src/models/available-times.ts';
import { fail } from '../http.ts';
import { offsetsOf } from '../jobs/new-plans.ts';
import { jobsOfProOn } from '../pros/pros-to-ask.ts';
import { accounts } from '../records/account.ts';
import { placeOf, type Address } from '../records/address.ts';
import { minuteOf } from '../records/booking.ts';
import { lostSharesOf, sharesOf } from '../records/job-pro.ts';
import { isCancelled, jobs, startOf, type Job } from '../records/job.ts';
import { listings, type Listing } from '../records/listing.ts';
import type { Frequency } from '../records/plan.ts';
import { fullPrice, priceFor } from '../records/price.ts';
import { isInUse, proPriorities } from '../records/pro-priority.ts';
import { findPro, isBlocked } from '../records/pro.ts';
import { findService, type Service } from '../records/service.ts';
import type { Session } from '../session.ts';
import { platform, type Store, type Stored } from '../store.ts';

const minutesPerDay = 24 * 60;

const textOf = (minute: number): string => new Date(minute * 60_000).toISOString();
export const dateAt = (minute: number): string => textOf(minute).slice(0, 10);
export const clockAt = (minute: number): string => textOf(minute).slice(11, 16);

type Place = Pick<Address, 'timezone'>;

function minuteAt({ timezone }: Place, time: DateTime): number {
  const local = time.setZone(timezone);
  return Math.floor(local.toMillis() / 60_000) + local.offset;
}

export const minuteNowAt = (place: Place): number => minuteAt(place, DateTime.now());

/** Lists the minutes from `first` to `last`, `interval` apart. */
export const steps = (first: number, last: number, interval: number): number[] =>
  Array.from(
    { length: Math.max(0, Math.floor((last - first) / interval) + 1) },
    (_, step) => first + step * interval,
  );

export const eachDay = (first: string, last: string): string[] =>
  steps(minuteOf(first), minuteOf(last), minutesPerDay).map(dateAt);

/** The times of the day at which the platform offers to begin a job. */
export const startTimes = steps(8 * 60, 21 * 60 + 30, 90).map(clockAt);

export interface Wish {
  property: Stored<Address>;
  service: Service;
  /** By default "once". For a plan, a time must be free on all of its days. */
  frequency?: Frequency;
  /** Jobs that are about to be moved. They don't count as other work. */
  moving?: number[];
  /** A pro who dropped out of the `moving` jobs and now offers to come after all. */
  returning?: number | undefined;
}

type Span = [from: number, to: number];

type Work = Pick<Job, 'address_id' | 'date' | 'start_time' | 'service_type_key'>;

/** When a job begins and ends, by the clocks of `place`: a pro may also work in another time zone. */
function spanOfJob(store: Store, account: number, job: Work, place: Place): Span {
  const zone = placeOf(store, account, job.address_id)?.timezone ?? place.timezone;
  const start =
    zone === place.timezone
      ? minuteOf(startOf(job))
      : minuteAt(place, DateTime.fromISO(startOf(job), { zone }));
  return [start, start + findService(job.service_type_key).duration_in_minutes];
}

/** The pro's work on a day in these accounts, without the jobs that are about to be moved. */
export const workOn = (
  store: Store,
  accounts: number[],
  homekeeper_id: number,
  { date, place, moving = [] }: { date: string; place: Place; moving?: number[] | undefined },
): Span[] =>
  store.untouched(() =>
    accounts.flatMap((account) =>
      jobsOfProOn(store, account, homekeeper_id, date)
        .filter((job) => !moving.includes(job.id))
        .map((job) => spanOfJob(store, account, job, place)),
    ),
  );

/** Whether a pro has other work at this job's time, in any account. Jobs that are about to be moved don't count. */
export function isBusyAt(
  store: Store,
  account: number,
  homekeeper_id: number,
  job: Work,
  moving: number[] = [],
): boolean {
  const place = placeOf(store, account, job.address_id) ?? { timezone: 'UTC' };
  const [from, to] = spanOfJob(store, account, job, place);
  return workOn(store, store.ids(accounts, platform), homekeeper_id, { date: job.date, place, moving }).some(
    ([begin, end]) => begin < to && from < end,
  );
}

/** Refuses a time that the pro offered earlier if they have other work by now. */
export function refuseBusy(...wanted: Parameters<typeof isBusyAt>): void {
  if (isBusyAt(...wanted)) fail(422, 'This time is not available any more. Please choose another one.');
}

/** The pros of the marketplace who do a service at a property, and when each of them is free. */
export class Marketplace {
  /** The best pros come first. */
  readonly pros: Listing[];
  /** How many pros do one job together. */
  readonly needed: number;
  readonly #session: Session;
  readonly #service: Service;
  readonly #price: number | null;
  readonly #offsets: number[];
  readonly #moving: number[];
  readonly #returning: number | undefined;
  readonly #place: Place;
  readonly #now: number;
  #booked: Map<number, Span[]> | undefined;

  constructor(session: Session, { property, service, frequency = 'once', moving = [], returning }: Wish) {
    const { store, account } = session;
    const unwanted = store
      .where(proPriorities, account.id, 'address_id', property.id)
      .filter((place) => place.service_type_id === service.category.id && !isInUse(place))
      .map((place) => place.homekeeper_id);
    const region = property.country_code === 'US' ? property.region_id : -1;
    this.pros = store
      .list(listings, platform)
      .filter(({ regions: [from, to] }) => from <= region && region <= to)
      .filter(({ service_type_ids }) => service_type_ids.includes(service.category.id))
      .filter(({ homekeeper_id: id }) => findPro(store, account.id, id) && !unwanted.includes(id))
      .filter(({ homekeeper_id }) => !isBlocked(store, account.id, homekeeper_id))
      .sort((a, b) => b.rating - a.rating);
    this.needed = service.pros ?? 1;
    this.#session = session;
    this.#service = service;
    this.#price = fullPrice(session, property.id, service);
    this.#offsets = offsetsOf(frequency);
    this.#moving = moving;
    this.#returning = returning;
    this.#place = property;
    this.#now = minuteNowAt(property);
  }

  find(homekeeper_id: number): Listing | undefined {
    return this.pros.find((pro) => pro.homekeeper_id === homekeeper_id);
  }

  /** The lowest base price for this account at which the pro takes the job. */
  minimumPrice(pro: Listing): number {
    return priceFor(this.#session, this.#service, this.minimumFullPrice(pro));
  }

  /** The lowest full price that the pro accepts, in cents. */
  minimumFullPrice({ minimum_rate }: Listing): number {
    return Math.ceil((minimum_rate * this.#service.duration_in_minutes * this.needed) / 60 / 100) * 100;
  }

  takesPrice(pro: Listing): boolean {
    return this.#price === null || this.#price >= this.minimumFullPrice(pro);
  }

  isPast(date: string, time: string): boolean {
    return minuteOf(`${date}T${time}`) <= this.#now;
  }

  isFree(pro: Listing, date: string, time: string): boolean {
    if (this.isPast(date, time) || date <= (pro.busy_until ?? '')) return false;
    const first = minuteOf(`${date}T${time}`);
    const length = this.#service.duration_in_minutes;
    if (time < pro.hours[0] || first + length > minuteOf(`${date}T${pro.hours[1]}`)) return false;
    const booked =
      (this.#booked ??= this.#session.store.untouched(() => this.#readBooked())).get(pro.homekeeper_id) ?? [];
    return this.#offsets.every((days) => {
      const start = first + days * minutesPerDay;
      const weekday = new Date(start * 60_000).getUTCDay() || 7;
      return (
        pro.weekdays.includes(weekday) && !booked.some(([from, to]) => from < start + length && start < to)
      );
    });
  }

  /**
   * The wanted pros who would take the job at this time, with others for places that stay free. Empty if no wanted pro
   * comes, or too few come in all.
   */
  crewAt(wanted: Listing[], date: string, time: string): number[] {
    const wouldCome = (pro: Listing) => this.takesPrice(pro) && this.isFree(pro, date, time);
    const crew = wanted.filter(wouldCome);
    if (crew.length && crew.length < this.needed) {
      const others = this.pros.filter((pro) => !wanted.includes(pro) && wouldCome(pro));
      crew.push(...others.slice(0, this.needed - crew.length));
    }
    return crew.length < this.needed ? [] : crew.map((pro) => pro.homekeeper_id);
  }

  /** The days on which one of the wanted pros is free, each with its times. */
  freeTimes(wanted: Listing[], days: string[], times = startTimes): AvailableTimes {
    const timesOn = (date: string) =>
      times.flatMap((time): AvailableTime[] => {
        const hk_ids = this.crewAt(wanted, date, time);
        return hk_ids.length ? [{ time, hk_ids }] : [];
      });
    const available_times = days.map((date) => ({ date, times: timesOn(date) }));
    return { available_times: available_times.filter(({ times }) => times.length) };
  }

  /**
   * When each pro is busy: during the jobs of every account, even those they dropped out of. After a no-show, a pro is
   * away for that whole day.
   */
  #readBooked(): Map<number, Span[]> {
    const { store } = this.#session;
    const booked = new Map<number, Span[]>(this.pros.map((pro) => [pro.homekeeper_id, []]));
    for (const account of store.ids(accounts, platform)) {
      for (const job of store.between(jobs, account, 'date', [dateAt(this.#now), '9999-12-31'])) {
        const isMoving = this.#moving.includes(job.id);
        for (const { homekeeper_id, left } of lostSharesOf(store, account, job)) {
          if (isMoving && homekeeper_id === this.#returning) continue;
          const [from, to] = spanOfJob(store, account, { ...job, ...left }, this.#place);
          const midnight = minuteOf(dateAt(from));
          booked
            .get(homekeeper_id)
            ?.push(left?.cause === 'no_show' ? [midnight, midnight + minutesPerDay] : [from, to]);
        }
        if (job.is_private || isCancelled(job) || isMoving) continue;
        for (const share of sharesOf(store, account, job))
          booked.get(share.homekeeper_id)?.push(spanOfJob(store, account, job, this.#place));
      }
    }
    return booked;
  }
}

/** The ratings that a customer can ask for, with their names in the application's searches and bookings. */
export const ratingFilters = [
  { name: '4.6+ Star Rating', filter: 'prioritized_v2:4_6', ratings: ['4_6_rating'], least: 4.6 },
  { name: '4.2+ Star Rating', filter: 'prioritized_v2:4_2', ratings: ['4_2_rating'], least: 4.2 },
  { name: '4+ Star Rating', filter: '4', ratings: ['4_rating', '4_0_rating'], least: 4 },
  { name: 'Any Rating', filter: 'all', ratings: ['any_rating'], least: 0 },
];
