import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { isoDay } from '~/core/format/days';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import type { JobCard } from '~/models/job-card';

export interface CalendarPeriod {
  /** "yyyy-MM-dd", both days included. */
  start: string;
  end: string;
  /** All properties without them. */
  addressIds?: readonly number[];
}

/** Jobs and stays. Who changes one invalidates `['schedule']`. */
@Injectable({ providedIn: 'root' })
export class ScheduleService {
  private readonly http = inject(HttpClientService);

  calendar({ start, end, addressIds = [] }: CalendarPeriod): QuerySource<CalendarViewDay[]> {
    const period = { calendar_start_date: start, calendar_end_date: end };
    const filters = { 'filters[address_ids]': addressIds };
    return {
      key: ['schedule', 'calendar', start, end, addressIds.join()],
      fetch: () => this.http.get(api`api/v1/customer/calendar-view?${{ ...period, ...filters }}`),
    };
  }

  /** At one property, from a week ago until thirty days from now. */
  jobs(addressId: number): QuerySource<CalendarJob[]> {
    const period = { calendar_start_date: isoDay(-7), calendar_end_date: isoDay(30) };
    const filter = { scope: 'jobs', ...period, 'filters[address_ids]': addressId };
    return {
      key: ['schedule', 'jobs', addressId],
      fetch: async () => {
        const days = await this.http.get<CalendarViewDay[]>(api`api/v1/customer/calendar-view?${filter}`);
        return Array.isArray(days) ? days.flatMap(({ jobs }) => jobs ?? []) : [];
      },
    };
  }

  /** With everything that a card shows. */
  jobCards(addressId: number, jobIds: readonly number[]): QuerySource<JobCard[]> {
    const filter = { job_ids: jobIds, response_format: 'full' };
    return {
      key: ['schedule', 'cards', addressId, jobIds.join()],
      fetch: () => this.http.get(api`api/v1/customer/addresses/${addressId}/cards/list?${filter}`),
    };
  }
}
