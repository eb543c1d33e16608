import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { momentAt } from '~/core/format/moment-at';
import { Loading } from '~/core/loading/loading';
import type { Address } from '~/models/address';
import type { CardBooking } from '~/models/job-card';
import { ScheduleService } from './schedule-service';

/** The jobs that end with a plan, a property or all work, for the question before it. */
@Injectable({ providedIn: 'root' })
export class ComingJobs {
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);

  /** Read afresh: whether a fee is due changes by the hour. A job that has begun does not end with the others. */
  @Loading({ bar: true })
  async bookingsAt(properties: readonly Pick<Address, 'id' | 'timezone'>[]): Promise<CardBooking[]> {
    const ofEach = properties.map(async ({ id, timezone }) => {
      const now = momentAt(timezone).toFormat("yyyy-MM-dd'T'HH:mm");
      const cards = await this.queries.fetch(this.schedule.cards(id), 0);
      return cards.flatMap(({ template, template_data: { job, booking } }) => {
        const start = job?.start_datetime_local?.slice(0, now.length) ?? '';
        // A request is open until its latest time.
        const isToCome = template === 'job_request' || (template === 'cleaning' && start > now);
        return isToCome && booking ? booking : [];
      });
    });
    return (await Promise.all(ofEach)).flat();
  }
}
