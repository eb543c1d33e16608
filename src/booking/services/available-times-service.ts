import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AvailableTimes, ProNotBookableReason } from '~/models/available-times';
import type { Frequency } from './frequencies';

/** A day with the times at which a job can start, and the pros who are free then. */
export interface AvailableDay {
  date: string;
  times: { time: string; hk_ids: number[] }[];
}

export interface AvailableTimesQuery {
  address_id: number;
  region_id: number;
  frequency: Frequency;
  start_date: string;
  end_date: string;
  /** Only used with `end_time`. */
  start_time?: string;
  end_time?: string;
  /** Set for a single job beside the property's plan. */
  isOpc?: boolean;
  /** From `searchFilterOf`. */
  filter?: string;
  /** Work to be moved, whose time is free, too. If both ids are set, the plan is ignored. */
  reschedule_job_id?: number;
  reschedule_plan_id?: number;
  service_type?: string;
  service_type_key?: string;
}

export interface PrivateTimesQuery extends Pick<
  AvailableTimesQuery,
  'address_id' | 'frequency' | 'reschedule_job_id' | 'reschedule_plan_id'
> {
  service_type_key: string;
  date: string;
}

/** Finds out when pros are free for a property. */
@Injectable({ providedIn: 'root' })
export class AvailableTimesForRangeService {
  private readonly http = inject(HttpClientService);

  /** The free times of the platform's pros. */
  availableTimes(search: AvailableTimesQuery): QuerySource<AvailableDay[]> {
    const { address_id, region_id, frequency, start_date, end_date, start_time, end_time } = search;
    const path = api`api/v1/calendar/available-times-for-range?${{
      address_id,
      region_id,
      frequency,
      start_date,
      end_date,
      ...(start_time && end_time ? { start_time, end_time } : {}),
      off_plan_cleaning: search.isOpc || undefined,
      filter: search.filter,
      ...movedBy(search),
      service_type: search.service_type,
      service_type_key: search.service_type_key,
    }}`;
    return {
      key: ['available-times', path],
      fetch: async () => {
        const reply = await this.http.get<AvailableTimes>(path);
        return daysOf(reply, ({ time, hk_ids }) => ({ time, hk_ids: hk_ids ?? [] }));
      },
    };
  }

  /** Like `availableTimes`, but for a private pro on one day. */
  availableTimesPrivatePro(proId: number, search: PrivateTimesQuery): QuerySource<AvailableDay[]> {
    const { address_id, service_type_key, frequency, date } = search;
    const path = api`api/v1/calendar/available-times-for-service?${{
      address_id,
      service_type_key,
      frequency,
      date,
      ...movedBy(search),
    }}`;
    return {
      key: ['available-times', path, proId],
      fetch: async () =>
        daysOf(await this.http.get<AvailableTimes<string>>(path), (time) => ({ time, hk_ids: [proId] })),
    };
  }

  notBookableReason(addressId: number, proId: number, serviceKey: string): QuerySource<ProNotBookableReason> {
    const filter = { homekeeper_id: proId, service_type_key: serviceKey };
    return {
      key: ['available-times', 'not-bookable', addressId, proId, serviceKey],
      fetch: () => this.http.get(api`api/v1/customer/addresses/${addressId}/not-bookable-reason?${filter}`),
    };
  }

  /** The id of a job at the property that can get a substitute, if there is one. */
  async checkIfCanRequestSubstitute(addressId: number): Promise<number | null> {
    const reply = await this.http.get<{ substitute_available_for_job_id: number | null }>(
      api`api/v1/customer/addresses/${addressId}/substitute-available`,
    );
    return reply.substitute_available_for_job_id;
  }
}

function movedBy({ reschedule_job_id, reschedule_plan_id }: Partial<AvailableTimesQuery>) {
  return reschedule_job_id ? { reschedule_job_id } : { reschedule_plan_id };
}

function daysOf<Time>(reply: AvailableTimes<Time>, read: (time: Time) => AvailableDay['times'][number]) {
  return reply.available_times.map(({ date, times }) => ({ date, times: times.map(read) }));
}
