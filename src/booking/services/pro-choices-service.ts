import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { BookJobService } from '../shared/book-job-service';
import type { ServiceOption } from '../shared/service-option';
import {
  type AvailableDay,
  AvailableTimesForRangeService,
  type AvailableTimesQuery,
} from './available-times-service';
import { type ProChoice, isPrivatePro, searchFilterOf } from './pro-choice';

export type TimesSearch = Omit<AvailableTimesQuery, 'filter'> & { service_type_key: string };

/** Finds the services and free times for any choice of pro. */
@Injectable({ providedIn: 'root' })
export class ProChoicesService {
  private readonly bookJob = inject(BookJobService);
  private readonly times = inject(AvailableTimesForRangeService);
  private readonly queries = inject(QueryClient);

  /** Without a category: all services of a private pro, but only the cleanings of the platform. */
  services(choice: ProChoice, addressId: number, categoryId?: number | null): QuerySource<ServiceOption[]> {
    if (isPrivatePro(choice)) return this.bookJob.teamServices(addressId, [choice.id], categoryId);
    return this.bookJob.requiredTeamServices(
      addressId,
      categoryId,
      choice.kind === 'pro' ? choice.id : undefined,
    );
  }

  /** For a private pro, only the times of the search's first day. */
  freeTimes(choice: ProChoice, search: TimesSearch): QuerySource<AvailableDay[]> {
    return isPrivatePro(choice)
      ? this.times.availableTimesPrivatePro(choice.id, { ...search, date: search.start_date })
      : this.times.availableTimes({ ...search, filter: searchFilterOf(choice) });
  }

  /**
   * The first of these choices that has free times, or else the last one. A private pro is taken without a search. If a
   * search fails, its choice is taken, so that the list of times shows the failure.
   */
  firstWithTimes<Choice extends ProChoice>(
    choices: readonly Choice[],
    search: TimesSearch,
  ): QuerySource<Choice | null> {
    return {
      key: ['available-times', 'first', choices.map(searchFilterOf).join(), search],
      fetch: async () => {
        for (const choice of choices.slice(0, -1)) {
          if (isPrivatePro(choice)) return choice;
          const days = await this.queries.fetch(this.freeTimes(choice, search)).catch(() => null);
          if (!days || days.length) return choice;
        }
        return choices.at(-1) ?? null;
      },
    };
  }
}
