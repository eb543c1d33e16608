import { DateTime } from 'luxon';
import { addDays, wallClock } from '../jobs/times.ts';
import type { Address } from '../records/address.ts';
import { autoScheduleAt, type AutoSchedule } from '../records/auto-schedule.ts';
import { bookings, liesIn, limitsOf, windowBetween, type Gap, type Window } from '../records/booking.ts';
import { isCancelled, jobs, startOf, type Job } from '../records/job.ts';
import { arrivalOf, departureOf, reservations, type Reservation } from '../records/reservation.ts';
import { findService } from '../records/service.ts';
import { sources } from '../records/source.ts';
import type { Store, Stored } from '../store.ts';

type Stay = Stored<Reservation>;
export type BookedJob = Stored<Job> & { gap: Gap | null };

/** The time between two guests, with all entries that tell of those who leave. */
export interface FreeTime extends Gap {
  stays: Stay[];
}

/** How it stands with one service in a free time. Only "due" is to be booked. */
export type Turnover =
  | { state: 'disabled' | 'job_cancelled' | 'overlapped' | 'no_time' | 'not_yet' }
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

/** For so many days before a guest a site may take nobody, and tell these as part of the stay. */
const longestPause = 2;

/** So many days on which another source tells nobody are not such a pause. */
const isLong = (from: string, until: string): boolean =>
  from < until && daysBetween(from, until) > longestPause;

/** The latest finish on a day on which guests leave so late that the usual one leaves no room. */
const lateFinish = '22:00';

/** A property's free times and jobs as they are now, and what follows from them. It changes nothing. */
export class Turnovers {
  readonly setting: AutoSchedule;
  readonly freeTimes: FreeTime[];
  jobs: BookedJob[];
  readonly today: string;
  /** What was told since may be news to the other sources. They are read once a day. */
  readonly #lately = DateTime.utc().minus({ hours: 36 }).toISO();
  /** What a source told before it could no longer be read may be over. */
  readonly #isRead: (source: number | null) => boolean;
  /** The days on which one guest is followed by the next, with a job booked between them. */
  readonly #booked: Set<string>;
  /** The next half hour at the property. */
  readonly #soonest: string;
  /** Those that are not cancelled, the first told first. */
  readonly #stays: Stay[];

  constructor(store: Store, account: number, property: Stored<Address>) {
    this.setting = autoScheduleAt(store, property.id);
    const gaps = new Map(
      store.where(bookings, account, 'address_id', property.id).map(({ id, gap }) => [id, gap]),
    );
    this.jobs = store
      .where(jobs, account, 'address_id', property.id)
      .map((job) => ({ ...job, gap: gaps.get(job.booking_id) ?? null }));
    const stays = store.where(reservations, account, 'address_id', property.id);
    const active = stays.filter(({ status }) => status === 'active');
    const arrivals = new Set(active.map((stay) => stay.check_in_date));
    // Some sites end a stay and tell it anew when its guest stays longer.
    this.#stays = stays.filter(
      ({ status, check_in_date: from }) =>
        status === 'active' || (status === 'inactivated_after_check_in' && !arrivals.has(from)),
    );
    this.#isRead = (id) =>
      !id || store.get(sources, account, id)?.guest_reservation_fetch_status !== 'failure';
    this.#booked = new Set(
      this.jobs.flatMap(({ gap }) =>
        gap?.until && dayOf(gap.from) === dayOf(gap.until) ? dayOf(gap.from) : [],
      ),
    );
    const now = DateTime.now().setZone(property.timezone);
    this.today = dayOf(localMinute(now));
    this.#soonest = localMinute(now.plus({ minutes: 30 - (now.minute % 30) }));
    this.freeTimes = this.#findFreeTimes();
  }

  /** Each ends with a check-in, and begins with the last check-out before it. The last one is open. */
  #findFreeTimes(): FreeTime[] {
    const guests = this.#stays.flatMap((stay) =>
      this.#guestsOf(stay).map((guest) => ({
        stay,
        comes: arrivalOf(guest),
        leaves: this.#departureOf(guest),
        isPart: guest !== stay,
      })),
    );
    const entries = guests.sort((a, b) => Number(a.isPart) - Number(b.isPart));
    const byArrival = Map.groupBy(entries, ({ comes }) => dayOf(comes));
    const arrivals = [...new Set(entries.map(({ comes }) => comes))].sort();
    const bySpan = Map.groupBy(
      entries,
      ({ leaves }) => arrivals.find((arrival) => leaves <= arrival) ?? null,
    );
    const times = [...arrivals, null].flatMap((until) => {
      // Two calendars may tell one guest differently. What was told first holds.
      const isFirst = ({ comes, leaves }: (typeof entries)[0]) => {
        const told = byArrival.get(dayOf(comes))?.find((one) => until === null || one.leaves <= until);
        return told && dayOf(told.leaves) === dayOf(leaves);
      };
      const leaving = (bySpan.get(until) ?? []).filter(isFirst);
      const from = leaving.filter(({ isPart }) => isPart === leaving[0]?.isPart).map(({ leaves }) => leaves);
      return from.length ? [{ from: from.reduce(latest), until, stays: [] as Stay[] }] : [];
    });
    const byDay = new Map(times.map((time) => [dayOf(time.from), time]));
    for (const { stay, comes, leaves, isPart } of entries) {
      const sameGuest = byArrival.get(dayOf(comes)) ?? [];
      const days = [leaves, ...sameGuest.map((one) => one.leaves)].map(dayOf);
      const time = byDay.get(days.find((day) => byDay.has(day)) ?? '');
      // What is switched for a guest does not hold for those who are told as one with them.
      if (!isPart || !time?.stays.length) time?.stays.push(stay);
    }
    return times;
  }

  /**
   * Some sites tell two guests as one if the second comes when the first leaves. Another source may tell one of them, unless
   * it has yet to hear that somebody stays longer. Of who is there, some tell only the days to come: then it takes a
   * turnover that was booked before.
   */
  #guestsOf(stay: Stay): Stay[] {
    const { source_id, check_in_date: first, check_out_date: last } = stay;
    if (!source_id || stay.status !== 'active') return [stay];
    const change = this.#stays
      .filter((other) => other.source_id !== source_id && other.status === 'active')
      .flatMap((other) => {
        const { check_in_date: comes, check_out_date: leaves } = other;
        const isKnown = [stay, other].every(({ told_at = '' }) => told_at < this.#lately);
        const isFirst = comes === first && isKnown && this.#isRead(other.source_id);
        const isSecond = leaves === last && isLong(first, comes) && comes > addDays(this.today, 1);
        return [
          ...(isSecond || this.#booked.has(comes) ? [comes] : []),
          ...(isLong(leaves, last) && (isFirst || this.#booked.has(leaves)) ? [leaves] : []),
        ];
      })
      .find((day) => first < day && day < last);
    if (!change) return [stay];
    return [
      ...this.#guestsOf({ ...stay, check_out_date: change }),
      ...this.#guestsOf({ ...stay, check_in_date: change }),
    ];
  }

  /** Who has left early is gone when the next guest comes, or the pro who has agreed to clean after them. */
  #departureOf(stay: Stay): string {
    if (stay.status === 'active') return departureOf(stay);
    const next = this.#stays.filter((other) => other.status === 'active').map((other) => other.check_in_date);
    const agreed = this.jobs.filter((job) => job.gap && !job.requested_until && !isCancelled(job));
    const check_out_date = [
      ...next,
      ...agreed.filter((job) => startOf(job) > arrivalOf(stay)).map(({ date }) => date),
    ]
      .filter((date) => date >= stay.check_in_date)
      .reduce(earliest, stay.check_out_date);
    return departureOf({ ...stay, check_out_date });
  }

  /** From now on it counts without these jobs. */
  disregard(lost: { id: number }[]): void {
    const ids = new Set(lost.map(({ id }) => id));
    this.jobs = this.jobs.filter(({ id }) => !ids.has(id));
  }

  /** This one has changed. */
  count(job: BookedJob): void {
    this.disregard([job]);
    this.jobs.push(job);
  }

  /** The free time after a stay. While another guest is still there, it has none. */
  after({ id, check_out_date }: Stay): FreeTime | undefined {
    return (
      this.freeTimes.find(({ stays }) => stays.some((stay) => stay.id === id)) ??
      this.freeTimes.find(({ from }) => dayOf(from) === check_out_date)
    );
  }

  /** Two that begin on the same day are the same. */
  same({ from }: Gap): FreeTime | undefined {
    return this.freeTimes.find((time) => dayOf(time.from) === dayOf(from));
  }

  /** One guest may leave and the next arrive on the same day, unless their times say otherwise. */
  overlapping(stay: Stay): Stay[] {
    return this.#stays.filter(
      (other) =>
        other.id !== stay.id &&
        other.status === 'active' &&
        arrivalOf(other) < departureOf(stay) &&
        arrivalOf(stay) < departureOf(other),
    );
  }

  /** Whether it is booked after a guest of whom these entries tell. */
  isOn(stays: Stay[], service: string): boolean {
    const isWanted = (stay: Stay) => stay.automatic_booking[service] ?? true;
    return this.setting.automatic_booking_enabled && stays.every(isWanted);
  }

  /** The last day on which its jobs may be done. */
  lastDayOf({ from }: Gap): string {
    return addDays(dayOf(from), this.setting.max_days_to_perform_job_after_checkout);
  }

  afterStay(stay: Stay, service: string): Turnover {
    const time = this.after(stay);
    if (time) return this.of(time, service);
    return { state: stay.status !== 'inactive' && this.isOn([stay], service) ? 'overlapped' : 'disabled' };
  }

  of(time: FreeTime, service: string): Turnover {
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
   * What auto-schedule has booked for it, also if it was cancelled or moved away. A job that is longer or shorter than
   * the setting says still counts, unless it is another service of the setting.
   */
  jobsFor(time: Gap, service: string): BookedJob[] {
    return this.jobs.filter(
      ({ gap, service_type_key: key }) =>
        gap &&
        dayOf(gap.from) === dayOf(time.from) &&
        (key === service || (isAlike(key, service) && !this.setting.service_keys.includes(key))),
    );
  }

  /** Other work of the kind that is done in it, whoever booked it. */
  jobsIn(time: Gap, service: string): BookedJob[] {
    return this.jobs.filter(
      (job) =>
        dayOf(time.from) <= job.date &&
        job.date <= this.lastDayOf(time) &&
        !isCancelled(job) &&
        isAlike(job.service_type_key, service) &&
        liesIn(time, job.service_type_key, startOf(job)) &&
        (!job.gap || dayOf(job.gap.from) !== dayOf(time.from)),
    );
  }

  /** Of a day on which guests leave or arrive: the part between them, if the service has room there. */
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

  /** When the service could be done in it. */
  roomIn(time: Gap, service: string): Window | undefined {
    const { booking_start_time_no_earlier_than: opens, booking_end_time_no_later_than: closes } =
      this.setting;
    const first = latest(time.from, `${dayOf(time.from)}T${opens}`);
    const lastDay = this.lastDayOf(time);
    const isLate = time.from === first && endOf(first, service) > `${lastDay}T${closes}`;
    const until = earliest(`${lastDay}T${isLate ? lateFinish : closes}`, time.until);
    const from = latest(first, this.#soonest);
    if (endOf(from, service) > until) return undefined;
    return windowBetween(from, until);
  }
}
