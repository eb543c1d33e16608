import { Injectable, inject } from '@angular/core';
import { DateTime } from 'luxon';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient } from '~/core/data/query-client';
import { addDays, earliestToday } from '~/core/format/days';
import { momentAt } from '~/core/format/moment-at';
import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import type { CardBooking, CardJob, JobCard } from '~/models/job-card';
import { ScheduleService } from './schedule-service';

type Place = Pick<Address, 'id' | 'timezone'>;

/** For the question before a plan, a property or all work ends: which jobs would end, too. */
@Injectable({ providedIn: 'root' })
export class ComingJobs {
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly client = inject(ClientService);

  async bookingsAt(properties: readonly Place[]): Promise<CardBooking[]> {
    const cards = await this.cardsAt(properties);
    return cards.flatMap(({ template_data: { booking } }) => booking ?? []);
  }

  /** How many jobs a pro has taken. Open requests do not count. */
  async bookedAt(properties: readonly Place[]): Promise<number> {
    const cards = await this.cardsAt(properties);
    return cards.filter(({ template }) => template === 'cleaning').length;
  }

  /** How many requests a pro may still take. */
  async requestedAt(properties: readonly Place[]): Promise<number> {
    const cards = await this.cardsAt(properties);
    return cards.filter(({ template }) => template === 'job_request').length;
  }

  /**
   * Such as "18 booked jobs stay with Rosa.", for the question before a pro is blocked or taken off a list.
   * `addressIds` limits it to some properties. Empty without such jobs, or if they can't be read: nothing is lost then.
   */
  async keptBy(
    pro: { id: number; name: string | null },
    addressIds: readonly number[] = [],
  ): Promise<string> {
    const n = await this.countOf(pro.id, addressIds);
    if (!n) return '';
    const name = pro.name ?? '';
    return translate(n === 1 ? '1 booked job stays with {name}.' : '{n} booked jobs stay with {name}.', {
      n,
      name,
    });
  }

  /**
   * Such as "At all properties, 117 booked jobs stay with Rosa.", beside what `keptBy` says of one property. Empty if the
   * pro has no booked jobs elsewhere.
   */
  async keptEverywhere(pro: { id: number; name: string | null }, addressId: number): Promise<string> {
    const [here, n] = await Promise.all([this.countOf(pro.id, [addressId]), this.countOf(pro.id, [])]);
    if (n <= here) return '';
    const name = pro.name ?? '';
    return translate(
      n === 1
        ? 'At all properties, 1 booked job stays with {name}.'
        : 'At all properties, {n} booked jobs stay with {name}.',
      { n, name },
    );
  }

  /**
   * The cards of jobs that can still end, not of those that have begun. Read anew, since a fee may become due within
   * the hour.
   */
  private async cardsAt(properties: readonly Place[]): Promise<JobCard[]> {
    const ofEach = properties.map(async ({ id, timezone }) => {
      const now = momentAt(timezone);
      const cards = await this.queries.fetch(this.schedule.cards(id), 0);
      // Keeps all requests: they stay open until their latest time.
      return cards.filter(
        ({ template, template_data: { job } }) =>
          template === 'job_request' || (template === 'cleaning' && job && !hasBegun(job, now)),
      );
    });
    return (await Promise.all(ofEach)).flat();
  }

  /** How many booked jobs a pro has, at all properties if none is given. 0 if they can't be read. */
  private async countOf(proId: number, addressIds: readonly number[]): Promise<number> {
    const days = await this.daysOf(proId, addressIds).catch(() => []);
    return days.flatMap(({ jobs = [] }) => jobs.filter((job) => job.job_progress === 'scheduled')).length;
  }

  private async daysOf(proId: number, addressIds: readonly number[]): Promise<CalendarViewDay[]> {
    const start = earliestToday(await this.queries.fetch(this.client.properties));
    const period = { start, end: addDays(start, 365), scope: 'jobs', proIds: [proId], addressIds } as const;
    return this.queries.fetch(this.schedule.calendar(period), 0);
  }
}

/**
 * Whether the job has begun. If the pro is late, the job can still be cancelled until its planned end. `now` is the
 * time at the property.
 */
function hasBegun(
  { start_datetime_local, job_progress, service_type_details }: CardJob,
  now: DateTime,
): boolean {
  const start = DateTime.fromISO(start_datetime_local ?? '', { zone: now.zone });
  const isLate = !!job_progress && job_progress !== 'in_progress';
  return start.plus({ minutes: isLate ? service_type_details?.duration_in_minutes : 0 }) <= now;
}
