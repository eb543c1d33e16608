import { DateTime } from 'luxon';
import { at, nowInMs } from '../clock.ts';
import { listPriceOf } from '../booking/prices.ts';
import { rateShare, type Rating } from '../feedback/rating.ts';
import type { BackEnd } from '../http.ts';
import { createJob, requestJob, type Order, type Work } from '../jobs/new-jobs.ts';
import { completeJob, reportProgress } from '../outside/pros-at-work.ts';
import type { Address } from '../records/address.ts';
import type { Start } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import { timeJob, type Job } from '../records/job.ts';
import { findPro } from '../records/pro.ts';
import type { Stored } from '../store.ts';

/** Adds work to the calendar of a sample property. Days count from today at the property. */
export class Place {
  readonly backEnd: BackEnd;
  readonly account: number;
  readonly property: Stored<Address>;
  readonly now: DateTime;

  constructor(backEnd: BackEnd, account: number, property: Stored<Address>) {
    this.backEnd = backEnd;
    this.account = account;
    this.property = property;
    this.now = DateTime.now().setZone(property.timezone);
  }

  day(offset: number): string {
    return new Date(Date.UTC(this.now.year, this.now.month - 1, this.now.day + offset))
      .toISOString()
      .slice(0, 10);
  }

  /** Adds a job with these pros, booked some days earlier. A private pro gets their own rate. */
  book(service: string, offset: number, time: string, pros: { id: number }[], order?: Partial<Order>): Work {
    const { backEnd, account } = this;
    const work = this.#order(service, order);
    const start: Start = { date: this.day(offset), time, homekeeper_ids: pros.map(({ id }) => id) };
    if (pros.some(({ id }) => findPro(backEnd.store, account, id)?.is_private)) {
      start.rate = work.price ?? null;
      work.price = listPriceOf(backEnd.store, account, work) ?? start.rate;
    }
    return at(hoursAgo(24 * (3 - Math.min(offset, 0))), () => createJob(backEnd, account, work, start));
  }

  /** Adds a job that starts in about `minutes` minutes, on the half hour before. */
  bookIn(minutes: number, service: string, pros: { id: number }[], order?: Partial<Order>): Work {
    const start = this.now.plus({ minutes: minutes - (this.now.minute % 30) });
    const offset = Math.round(start.startOf('day').diff(this.now.startOf('day'), 'days').days);
    return this.book(service, offset, start.toFormat('HH:mm'), pros, order);
  }

  /** Adds a job request for any time of a day. It was sent an hour ago, or for a past day on the day before. */
  request(service: string, offset: number, order?: Partial<Order>): Work {
    const window = {
      start_date_no_earlier_than: this.day(offset),
      start_time_no_earlier_than: '09:00',
      end_date_no_later_than: this.day(offset),
      end_time_no_later_than: '17:00',
    };
    return at(hoursAgo(offset < 0 ? 24 * (1 - offset) : 1), () =>
      requestJob(this.backEnd, this.account, this.#order(service, order), window),
    );
  }

  /** A position near the property: 0 is at its door, and 1 about a mile away. */
  position(distance = 0) {
    const { latitude, longitude } = this.property;
    return { latitude: (latitude ?? 0) + distance * 0.012, longitude: (longitude ?? 0) + distance * 0.009 };
  }

  /** Lets the job's pros report what they have done by now if all goes to plan. */
  report(job: Stored<Job>): Stored<Job> {
    const { backEnd, account } = this;
    const { start, end } = timeJob(backEnd.store, account, job);
    const steps = [
      ['on_the_way', -25, 1],
      ['arrived_at_home', -4, 0.03],
      ['in_progress', 0, 0],
    ] as const;
    let reported = job;
    for (const [progress, minutes, distance] of steps) {
      const time = start.toMillis() + minutes * 60_000;
      if (time > nowInMs()) return reported;
      const report = { job_id: job.id, progress, position: this.position(distance) };
      reported = at(time, () => reportProgress(backEnd, account, report));
    }
    if (end.toMillis() > nowInMs()) return reported;
    const minutes = (end.toMillis() - start.toMillis()) / 60_000;
    return at(end.toMillis(), () =>
      completeJob(backEnd, account, { job_id: job.id, position: this.position(), minutes }),
    );
  }

  /** Rates every pro of a finished job, so that no card asks the customer to do it. */
  rate(job: Stored<Job>, type: Rating['type'] = 'positive'): Stored<Job> {
    for (const { id } of sharesOf(this.backEnd.store, this.account, job))
      rateShare(this.backEnd, this.account, { homekeeper_job_id: id, type });
    return job;
  }

  #order(service_type_key: string, order?: Partial<Order>): Order {
    return { address_id: this.property.id, service_type_key, plan_id: null, ...order };
  }
}

export const hoursAgo = (hours: number): string => new Date(nowInMs() - hours * 3_600_000).toISOString();
export const daysAgo = (days: number): string => hoursAgo(24 * days);
