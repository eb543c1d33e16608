import { listPrice } from '../booking/prices.ts';
import type { BackEnd } from '../http.ts';
import { withdrawJob } from '../jobs/cancelling.ts';
import { requestAgain, requestJob } from '../jobs/new-jobs.ts';
import { notifyOfJob } from '../jobs/notifying.ts';
import { longDate } from '../jobs/times.ts';
import { isUnderWay } from '../jobs/views/parts.ts';
import { accounts } from '../records/account.ts';
import { addresses, type Address } from '../records/address.ts';
import { autoSchedules } from '../records/auto-schedule.ts';
import { bookings, type Window } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { hasPassed, isCancelled, timeJob, type Job, type TimedJob } from '../records/job.ts';
import { reservations, type Gap, type Reservation } from '../records/reservation.ts';
import { findService } from '../records/service.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { localMinute, Turnovers, type TiedJob } from './turnovers.ts';

/**
 * Brings the jobs of these properties in step with their stays and their setting. It runs after every change of
 * either; a second run changes nothing.
 */
export function autoSchedule(backEnd: BackEnd, account: number, address_ids: Iterable<number>): void {
  backEnd.store.transaction(() => {
    for (const id of new Set(address_ids)) {
      const property = backEnd.store.get(addresses, account, id);
      if (property) new Scheduler(backEnd, account, property).run();
    }
  });
}

/** Books what a new day has brought near enough. */
export function bookNearStays(backEnd: BackEnd, account: number): void {
  const enabled = backEnd.store
    .list(autoSchedules, account)
    .filter(({ automatic_booking_enabled }) => automatic_booking_enabled);
  autoSchedule(
    backEnd,
    account,
    enabled.map(({ address_id }) => address_id),
  );
}

/** A stay that has had its job gets no other, even when that was cancelled. From now on these jobs do not count. */
export function untie(store: Store, account: number, jobs: { booking_id: number }[]): void {
  for (const job of jobs) store.update(bookings, account, job.booking_id, { reservation_id: null });
}

/** Ends its job without a fee. Should there be room for it again, a new one is booked. */
export function withdrawTurnover(
  backEnd: BackEnd,
  account: number,
  job: { id: number; booking_id: number },
): Stored<Job> {
  untie(backEnd.store, account, [job]);
  return withdrawJob(backEnd, account, { job_id: job.id });
}

class Scheduler {
  readonly #backEnd: BackEnd;
  readonly #account: number;
  readonly #property: Stored<Address>;

  constructor(backEnd: BackEnd, account: number, property: Stored<Address>) {
    this.#backEnd = backEnd;
    this.#account = account;
    this.#property = property;
  }

  run(): void {
    this.#withdrawOrphans(this.#look());
    this.#followStays(this.#look());
    this.#bookDue(this.#look());
  }

  #look(): Turnovers {
    return new Turnovers(this.#backEnd.store, this.#account, this.#property);
  }

  #withdrawOrphans({ stays, jobs }: Turnovers): void {
    const present = new Set(stays.filter(({ status }) => status !== 'inactive').map(({ id }) => id));
    const orphans = jobs.filter(({ reservation_id: stay }) => stay !== null && !present.has(stay));
    for (const job of this.#coming(orphans)) {
      const hasPro = sharesOf(this.#backEnd.store, this.#account, job).length > 0;
      const withdrawn = withdrawTurnover(this.#backEnd, this.#account, job);
      if (hasPro) {
        this.#tellOfEnd(
          withdrawn,
          (property) => `A stay at ${property} was cancelled, and with it the job on ${longDate(job.date)}.`,
        );
      }
    }
  }

  #tellOfEnd(job: Job, title: (property: string) => string): void {
    notifyOfJob(this.#backEnd, this.#account, job, {
      template_key: 'customers.cleanings.cancel_cleaning',
      title,
    });
  }

  /** Jobs are looked at only when the time after their stay has changed: where the customer put one, it stays. */
  #followStays(turnovers: Turnovers): void {
    const { store } = this.#backEnd;
    const misplaced: { stay: Stored<Reservation>; job: TimedJob }[] = [];
    for (const stay of turnovers.stays) {
      const gap = turnovers.gapAfter(stay);
      const former = stay.gap;
      const own = turnovers.jobsOf(stay);
      // Who has left early does not come back when the next guest cancels, so a pro keeps the job. While it is only asked
      // for, it may be done later.
      const isTaken = own.some(({ requested_until }) => !requested_until);
      if (stay.status === 'inactivated_after_check_in' && isTaken && former.from < gap.from)
        gap.from = former.from;
      const hasMoved = gap.from !== former.from;
      if (!hasMoved && gap.until === former.until) continue;
      store.update(reservations, this.#account, stay.id, { gap });
      const coming = this.#coming(own);
      if (gap.from.slice(0, 10) !== former.from.slice(0, 10)) {
        // What was done or cancelled was meant for another day.
        untie(
          store,
          this.#account,
          own.filter((job) => !coming.some(({ id }) => id === job.id)),
        );
      }
      for (const job of coming) {
        const isLate = hasMoved && job.date > turnovers.lastDayFor(stay);
        if (isLate || isCutOff(job, former, gap)) misplaced.push({ stay, job });
      }
    }

    // A job that is about to move is in nobody's way.
    turnovers.disregard(misplaced.map(({ job }) => job.id));
    for (const { stay, job } of misplaced) {
      const room = turnovers.roomFor(stay, job.service_type_key);
      if (room.state === 'due') this.#move(job, room.window, turnovers.isOn(stay, job.service_type_key));
      else {
        this.#tellOfEnd(
          withdrawTurnover(this.#backEnd, this.#account, job),
          (property) =>
            `Your guests' times at ${property} leave no room for the job on ${longDate(job.date)}. It was cancelled.`,
        );
      }
    }
  }

  /** With auto-schedule off, nobody but the pro who had the job is asked. */
  #move(job: TimedJob, window: Window, isOn: boolean): void {
    const hadPro = sharesOf(this.#backEnd.store, this.#account, job).length > 0;
    const order = isOn
      ? { job_id: job.id, price: this.#priceOf(job.service_type_key) }
      : { job_id: job.id, onlyFormerPros: true };
    const moved = requestAgain(this.#backEnd, this.#account, order, window);
    if (!hadPro) return;
    notifyOfJob(this.#backEnd, this.#account, moved, {
      template_key: 'customers.cleanings.reschedule_cleaning',
      title: (property) =>
        `Your guests' times at ${property} have changed. The job moves to ${longDate(moved.date)}, and its pro is asked again.`,
    });
  }

  #bookDue(turnovers: Turnovers): void {
    const { address_id, automatic_booking_enabled, service_keys } = turnovers.setting;
    if (!automatic_booking_enabled) return;
    const isDue = (stay: Stored<Reservation>) =>
      turnovers.lastDayFor(stay) >= turnovers.today && turnovers.entriesOf(stay)[0] === stay;
    for (const stay of turnovers.stays.filter(isDue)) {
      for (const service_type_key of service_keys) {
        const turnover = turnovers.of(stay, service_type_key);
        if (turnover.state !== 'due') continue;
        const price = this.#priceOf(service_type_key);
        const order = { address_id, service_type_key, price, plan_id: null, reservation_id: stay.id };
        requestJob(this.#backEnd, this.#account, order, turnover.window);
      }
    }
  }

  #coming(jobs: TiedJob[]): TimedJob[] {
    return jobs
      .filter((job) => !isCancelled(job))
      .map((job) => timeJob(this.#backEnd.store, this.#account, job))
      .filter((job) => !hasPassed(job) && !isUnderWay(job));
  }

  #priceOf(service: string): number | null {
    const { store } = this.#backEnd;
    const account = store.get(accounts, platform, this.#account);
    return account ? listPrice({ store, account }, this.#property.id, findService(service)) : null;
  }
}

/** The free time has lost the part in which the job begins or ends. */
const isCutOff = (job: TimedJob, before: Gap, { from, until }: Gap): boolean =>
  (from > before.from && localMinute(job.start) < from) ||
  (until !== null && (before.until === null || until < before.until) && localMinute(job.end) > until);
