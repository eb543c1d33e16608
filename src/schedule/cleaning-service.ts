import { inject, Injectable } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { JobCard } from '~/models/job-card';
import { ScheduleService } from './shared/schedule-service';

const OPTION_ICONS = new Map([
  ['help', 'ios-help-circle-outline'],
  ['help_zendesk', 'ios-help-circle-outline'],
  ['todos', 'vesk-logo-mark'],
  ['reschedule_skip', 'ios-time-outline'],
  ['reschedule_cleaning', 'ios-time-outline'],
  ['request_substitute', 'ios-alert-outline'],
]);

/** Reads the cards of a property, always anew. */
@Injectable({ providedIn: 'root' })
export class CleaningService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);

  /** The cards, with an icon for each of their options. */
  async getCards(addressId: number): Promise<JobCard[]> {
    const cards = structuredClone(await this.queries.fetch(this.schedule.cards(addressId), 0));
    for (const option of cards.flatMap((card) => card.template_data.options ?? [])) {
      option.icon = OPTION_ICONS.get(option.action);
    }
    return cards;
  }

  async getCard(addressId: number, jobId: number): Promise<JobCard | undefined> {
    return (await this.getCards(addressId)).find((card) => card.template_data.job?.id === jobId);
  }

  getHelpData(addressId: number, cardId: string): Promise<unknown> {
    return this.http.get(api`api/v1/customer/addresses/${addressId}/cards/${cardId}/help`);
  }

  /** The property's jobs on that day, "yyyy-MM-dd", that have a pro. */
  checkIfHasCleaningToday(addressId: number, date: string): Promise<{ id: number }[]> {
    const filter = { date, assigned_with_some_homekeeper: true };
    return this.http.get(api`api/v1/customer/addresses/${addressId}/jobs?${filter}`);
  }
}
