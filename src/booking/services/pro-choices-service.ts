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

/** What follows from a choice of pro, whichever kind it is: the services and the free times. */
@Injectable({ providedIn: 'root' })
export class ProChoicesService {
  private readonly bookJob = inject(BookJobService);
  private readonly times = inject(AvailableTimesForRangeService);
  private readonly queries = inject(QueryClient);

  /** Without a category: all of a private pro's services, and of the platform's the cleanings. */
  services(choice: ProChoice, addressId: number, categoryId?: number | null): QuerySource<ServiceOption[]> {
    if (isPrivatePro(choice)) return this.bookJob.teamServices(addressId, [choice.id], categoryId);
    return this.bookJob.requiredTeamServices(
      addressId,
      categoryId,
      choice.kind === 'pro' ? choice.id : undefined,
    );
  }

  /** Of a private pro only those of the search's first day. */
  freeTimes(choice: ProChoice, search: TimesSearch): QuerySource<AvailableDay[]> {
    return isPrivatePro(choice)
      ? this.times.availableTimesPrivatePro(choice.id, { ...search, date: search.start_date })
      : this.times.availableTimes({ ...search, filter: searchFilterOf(choice) });
  }

  /**
   * The first of these choices that has times, else the last. A private pro is taken unasked. A search that fails
   * ends the trying with its choice, whose own list then shows the failure.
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
