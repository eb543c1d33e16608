import { DateTime } from 'luxon';
import { addDays, wallClock } from '../jobs/times.ts';
import type { Address } from '../records/address.ts';
import { autoScheduleAt, type AutoSchedule } from '../records/auto-schedule.ts';
import { bookings, type Window } from '../records/booking.ts';
import { isCancelled, jobs, type Job } from '../records/job.ts';
import {
  arrivalOf,
  departureOf,
  hasSameDates,
  reservations,
  type Gap,
  type Reservation,
} from '../records/reservation.ts';
import { findService } from '../records/service.ts';
import type { Store, Stored } from '../store.ts';

type Stay = Stored<Reservation>;
export type TiedJob = Stored<Job> & { reservation_id: number | null };

/** How it stands with one service after one stay. Only "due" is to be booked. */
export type Turnover =
  | { state: 'disabled' | 'job_cancelled' | 'overlapped' | 'no_time' | 'not_yet' }
  | { state: 'booked' | 'blocked'; by: TiedJob[] }
  | { state: 'due'; window: Window };

export const localMinute = (time: DateTime): string => time.toFormat("yyyy-MM-dd'T'HH:mm");

const isAlike = (a: string, b: string): boolean => findService(a).category === findService(b).category;
const earliest = (a: string, b: string | null): string => (b !== null && b < a ? b : a);
const latest = (a: string, b: string): string => (b > a ? b : a);

/** A property's stays and jobs as they are now, and what follows from them. It changes nothing. */
export class Turnovers {
  readonly setting: AutoSchedule;
  readonly stays: Stay[];
  jobs: TiedJob[];
  /** The next half hour at the property. */
  readonly #soonest: string;
  readonly today: string;

  constructor(store: Store, account: number, property: Stored<Address>) {
    this.setting = autoScheduleAt(store, property.id);
    this.stays = store.where(reservations, account, 'address_id', property.id);
    const ties = new Map(
      store.where(bookings, account, 'address_id', property.id).map((one) => [one.id, one.reservation_id]),
    );
    this.jobs = store
      .where(jobs, account, 'address_id', property.id)
      .map((job) => ({ ...job, reservation_id: ties.get(job.booking_id) ?? null }));
    const now = DateTime.now().setZone(property.timezone);
    this.today = localMinute(now).slice(0, 10);
    this.#soonest = localMinute(now.plus({ minutes: 30 - (now.minute % 30) }));
  }

  /** From now on it counts without these jobs. */
  disregard(ids: number[]): void {
    this.jobs = this.jobs.filter(({ id }) => !ids.includes(id));
  }

  jobsOf(stay: Stay): TiedJob[] {
    return this.jobs.filter((job) => job.reservation_id === stay.id);
  }

  /** This one, and what else tells the same stay, oldest first. The first gets the job. */
  entriesOf(stay: Stay): Stay[] {
    return this.stays.filter(
      (one) => one.id === stay.id || (one.status !== 'inactive' && hasSameDates(one, stay)),
    );
  }

  isOn(stay: Stay, service: string): boolean {
    const isWanted = (one: Stay) => one.automatic_booking[service] ?? true;
    return this.setting.automatic_booking_enabled && this.entriesOf(stay).every(isWanted);
  }

  /** One guest may leave and the next arrive on the same day, unless their times say otherwise. */
  overlapping(stay: Stay): Stay[] {
    if (stay.status === 'inactive') return [];
    return this.#others(stay).filter(
      (other) => arrivalOf(other) < this.#departureOf(stay) && arrivalOf(stay) < departureOf(other),
    );
  }

  gapAfter(stay: Stay): Gap {
    const from = this.#departureOf(stay);
    const arrivals = this.#others(stay)
      .map(arrivalOf)
      .filter((arrival) => arrival >= from);
    return { from, until: arrivals.sort()[0] ?? null };
  }

  /** The last day on which the stay's jobs may be done. */
  lastDayFor(stay: Stay): string {
    const leaves = this.#departureOf(stay).slice(0, 10);
    return addDays(leaves, this.setting.max_days_to_perform_job_after_checkout);
  }

  of(stay: Stay, service: string): Turnover {
    const own = this.jobsFor(stay, service);
    const booked = own.filter((job) => !isCancelled(job));
    if (booked.length) return { state: 'booked', by: booked };
    if (stay.status === 'inactive' || !this.isOn(stay, service)) return { state: 'disabled' };
    const room = this.roomFor(stay, service);
    if (room.state === 'blocked') return room;
    if (own.length) return { state: 'job_cancelled' };
    if (this.#contradicting(stay).length) return { state: 'overlapped' };
    const horizon = addDays(this.today, this.setting.book_when_days_left_to_check_in_date_is_within);
    return room.state === 'due' && stay.check_in_date > horizon ? { state: 'not_yet' } : room;
  }

  /** When the service could be done after the stay, or what is in the way. */
  roomFor(stay: Stay, service: string): Turnover {
    const { booking_start_time_no_earlier_than: opens, booking_end_time_no_later_than: closes } =
      this.setting;
    const gap = this.gapAfter(stay);
    const leaves = gap.from.slice(0, 10);
    const until = earliest(`${this.lastDayFor(stay)}T${closes}`, gap.until);
    const from = [gap.from, `${leaves}T${opens}`, this.#soonest].reduce(latest);

    const by = this.jobs.filter(
      (job) =>
        job.reservation_id !== stay.id &&
        !isCancelled(job) &&
        isAlike(job.service_type_key, service) &&
        leaves <= job.date &&
        job.date <= until.slice(0, 10),
    );
    if (by.length) return { state: 'blocked', by };
    // Of two calendars one is read first, so for a while they may tell the same guest's check-out differently.
    const isSomebodyThere = this.#contradicting(stay).some(
      (other) => other.check_in_date !== stay.check_in_date && departureOf(other) > gap.from,
    );
    if (isSomebodyThere) return { state: 'overlapped' };

    const [startDate, startTime] = [from.slice(0, 10), from.slice(11)];
    const minutes = findService(service).duration_in_minutes;
    if (localMinute(wallClock(startDate, startTime).plus({ minutes })) > until) return { state: 'no_time' };
    return {
      state: 'due',
      window: {
        start_date_no_earlier_than: startDate,
        start_time_no_earlier_than: startTime,
        end_date_no_later_than: until.slice(0, 10),
        end_time_no_later_than: until.slice(11),
      },
    };
  }

  /** A job that is longer or shorter than the setting says still counts, unless it is another service of the setting. */
  jobsFor(stay: Stay, service: string): TiedJob[] {
    return this.entriesOf(stay)
      .flatMap((entry) => this.jobsOf(entry))
      .filter(
        ({ service_type_key: key }) =>
          key === service || (isAlike(key, service) && !this.setting.service_keys.includes(key)),
      );
  }

  #contradicting(stay: Stay): Stay[] {
    return this.overlapping(stay).filter((other) => !hasSameDates(other, stay));
  }

  /** The latest that an entry of the stay tells. Who has left early counts as gone when the next guest comes. */
  #departureOf(stay: Stay): string {
    if (stay.status !== 'inactivated_after_check_in') {
      return this.entriesOf(stay).map(departureOf).reduce(latest);
    }
    const check_out_date = this.#others(stay)
      .filter((other) => !hasSameDates(other, stay) && other.check_in_date >= stay.check_in_date)
      .map((other) => other.check_in_date)
      .reduce(earliest, stay.check_out_date);
    return departureOf({ ...stay, check_out_date });
  }

  #others(stay: Stay): Stay[] {
    return this.stays.filter((other) => other.id !== stay.id && other.status === 'active');
  }
}
